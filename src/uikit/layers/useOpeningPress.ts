import { useState } from "react";

const DOUBLE_PRESS_MS = 500;

/**
 * For what a press beside an overlay closes. Returns whether this press is the second half of a double click or tap, whose
 * first half opened the overlay or closed another one above it. It also goes by time, because phones don't count taps.
 */
export function useOpeningPress(): (event: { timeStamp: number; detail: number }) => boolean {
  const [openedAt] = useState(() => performance.now());
  return ({ timeStamp, detail }) => detail > 1 || timeStamp - openedAt < DOUBLE_PRESS_MS;
}
