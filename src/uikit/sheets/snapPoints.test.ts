import { expect, test } from "vitest";
import { findRest, getInitialSnap, normalizeSnapPoints } from "./snapPoints";

test("a sheet can always be closed and pulled up", () => {
  expect(normalizeSnapPoints([0.3, 1.2, 0.3, Number.NaN])).toEqual([0, 0.3, 1]);
  expect(normalizeSnapPoints([])).toEqual([0, 1]);
});

test.each([
  [3, 1, 1],
  [5, 0.5, 2],
  [2, 4, 1],
])("of %d heights, %d opens at number %d", (count, initial, index) => {
  expect(getInitialSnap(count, initial)).toBe(index);
});

test.each([
  ["the nearest height", 0.55, 0, 0.5],
  ["the next one down after a flick", 0.75, 1, 0.5],
  ["the next one up after a flick", 0.55, -1, 0.8],
  ["closed below all others", 0.2, 0, 0],
])("a sheet that is let go rests at %s", (_, height, speed, rest) => {
  expect(findRest([0, 0.5, 0.8, 1], height, speed)).toBe(rest);
});
