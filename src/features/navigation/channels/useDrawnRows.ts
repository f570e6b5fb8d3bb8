import { useEffect, useState } from "react";
import { afterPaint } from "@/uikit/util/afterPaint";

/**
 * The height of a row with its gap, in pixels, with a mouse and on touch screens. The first row to draw is estimated
 * from the larger one and the last from the smaller one, which usually draws a few rows too many.
 */
const ROW_HEIGHT = 34;
const TOUCH_ROW_HEIGHT = 46;
const STEP = 30;

/** Returns a function that tells if a row is drawn: first only rows that fill the window, then more in steps. */
export function useDrawnRows(count: number, initialScrollTop: number): (index: number) => boolean {
  const [range, setRange] = useState(() => ({
    start: Math.floor(initialScrollTop / TOUCH_ROW_HEIGHT),
    end: Math.ceil((initialScrollTop + innerHeight) / ROW_HEIGHT),
  }));

  useEffect(() => {
    if (range.end === Number.POSITIVE_INFINITY) return;
    const isWhole = range.start <= 0 && range.end >= count;

    return afterPaint(() =>
      setRange({ start: range.start - STEP, end: isWhole ? Number.POSITIVE_INFINITY : range.end + STEP }),
    );
  }, [range, count]);

  return (index) => index >= range.start && index < range.end;
}
