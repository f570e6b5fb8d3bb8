import { expect, test } from "vitest";
import { extendRange } from "./rowOffsets";

// Ten slots, of which the rows 10 to 19 have all.
test.each([
  ["a row that is drawn", [12, 15], [10, 19]],
  ["down", [15, 22], [13, 22]],
  ["up", [8, 14], [8, 17]],
  ["a jump", [40, 45], [40, 45]],
  ["a jump back", [0, 5], [0, 5]],
])("recycled rows follow the view: %s", (_, [start, end], [first, last]) => {
  const range = extendRange({ start: 10, end: 19 }, { start: start!, end: end! }, 10);
  expect(range).toEqual({ start: first, end: last });
});
