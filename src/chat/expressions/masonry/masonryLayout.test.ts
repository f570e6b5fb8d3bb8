import { expect, test } from "vitest";
import { findNeighbour, layOutMasonry } from "./masonryLayout";

const { boxes, height } = layOutMasonry(
  [{ width: 100, height: 100 }, { width: 100, height: 50 }, { width: 100, height: 80 }, {}, { width: 1, height: 9000 }],
  208,
  2,
);

test("each tile goes into the shortest column, with a usable height whatever size it claims", () => {
  expect(boxes.map(({ column, top, height }) => [column, top, height])).toEqual([
    [0, 0, 100],
    [1, 0, 50],
    [1, 58, 80],
    [0, 108, 100],
    [1, 146, 300],
  ]);
  expect(height).toBe(446);
});

test.each([
  [0, 0, 1, 3],
  [4, 0, -1, 2],
  [3, 1, 0, 2],
  [0, -1, 0, 0],
  [1, 0, -1, 1],
])("a step from tile %i by %i across and %i down leads to tile %i", (from, across, down, expected) => {
  expect(findNeighbour(boxes, from, across, down)).toBe(expected);
});
