/*
 * Checks that `extendRange` keeps the wanted rows within the slots, whether the ranges overlap or
 * not.
 */
import { expect, test } from "vitest";
import { extendRange } from "./rowOffsets";

// There are ten slots, all taken by the rows 10 to 19.
test.each([
  ["a scroll within the drawn rows", [12, 15], [10, 19]],
  ["a scroll down", [15, 22], [13, 22]],
  ["a scroll up", [8, 14], [8, 17]],
  ["a jump down", [40, 45], [40, 45]],
  ["a jump up", [0, 5], [0, 5]],
])("after %s, the list draws all rows in view", (_, [start, end], [first, last]) => {
  // Scrolling down to row 22 starts at 22 - 10 + 1 = 13, dropping rows 10 to 12.
  const range = extendRange({ start: 10, end: 19 }, { start: start!, end: end! }, 10);
  expect(range).toEqual({ start: first, end: last });
});
