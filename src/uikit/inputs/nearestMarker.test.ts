import { expect, test } from "vitest";
import { findNearestMarker } from "./nearestMarker";

test.each([
  [11, 12],
  [13, 12],
  [13.5, 14],
  [17, 16],
  [24, 24],
  [30, 24],
])("the value %d of a slider snaps to the marker %d", (value, marker) => {
  const markers = [12, 14, 15, 16, 18, 20, 24];
  expect(markers[findNearestMarker(markers, value)]).toBe(marker);
});
