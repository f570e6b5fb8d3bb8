import { expect, test } from "vitest";
import { buildGridRows, type GridDirection, moveSelection } from "./gridRows";

// Rows: header, abc, d, header (collapsed), header, ghi, jk.
const rows = buildGridRows(
  ["abcd", "ef", "ghijk"].map((key) => ({ key, name: key, items: [...key] })),
  3,
  (key) => key === "ef",
);

test.each<[string, GridDirection, string]>([
  ["a", "previous", "a"],
  ["b", "up", "a"],
  ["c", "next", "d"],
  ["c", "down", "d"],
  ["d", "next", "g"],
  ["g", "previous", "d"],
  ["i", "up", "d"],
  ["i", "down", "k"],
  ["k", "next", "k"],
  ["j", "down", "j"],
])('in a grid with the rows abc, d, ghi and jk, "$1" leads from $0 to $2', (from, direction, expected) => {
  const row = rows.findIndex(({ items }) => items.includes(from));
  const next = moveSelection(rows, { row, column: rows[row]!.items.indexOf(from) }, direction);
  expect(rows[next.row]!.items[next.column]).toBe(expected);
});
