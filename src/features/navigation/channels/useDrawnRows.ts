import { useEffect, useState } from "react";
import { afterPaint } from "@/uikit/util/afterPaint";

/** A row's height with its gap. Rows are taller on touch screens and around categories, which only draws more. */
const ROW_HEIGHT = 34;
const TOUCH_ROW_HEIGHT = 46;
const STEP = 30;

/** Tells which rows of a long list to draw: first those that fill the window, then the rest in steps. */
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
