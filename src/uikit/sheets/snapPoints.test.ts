import { expect, test } from "vitest";
import { findSnapPoint, getInitialSnap, normalizeSnapPoints } from "./snapPoints";

test("the snap points always include 0 (closed) and 1 (full height)", () => {
  expect(normalizeSnapPoints([0.3, 1.2, 0.3, Number.NaN])).toEqual([0, 0.3, 1]);
  expect(normalizeSnapPoints([])).toEqual([0, 1]);
});

test.each([
  [3, 1, 1],
  [5, 0.5, 2],
  [2, 4, 1],
])("with %d snap points, an `initialSnap` of %d means the index %d", (count, initial, index) => {
  expect(getInitialSnap(count, initial)).toBe(index);
});

test.each([
  ["the nearest height", 0.55, 0, 0.5],
  ["the next one down after a flick", 0.75, 1, 0.5],
  ["the next one up after a flick", 0.55, -1, 0.8],
  ["the bottom, closed, if that is nearest", 0.2, 0, 0],
])("a sheet that is let go rests at %s", (_, height, speed, rest) => {
  expect(findSnapPoint([0, 0.5, 0.8, 1], height, speed)).toBe(rest);
});
