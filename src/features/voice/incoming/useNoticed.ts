import { useEffect, useRef } from "react";
import { afterPaint } from "@/uikit/util/afterPaint";
import { DOUBLE_PRESS_MS } from "@/uikit/util/doublePress";

/** Milliseconds. What lands sooner was on its way to the page, such as to the composer, where Accept is now. */
const NOTICING_MS = { finger: 800, mouse: DOUBLE_PRESS_MS };

/** Tells whether a ring has been in view for long enough to be meant by what happens at a time. */
export function useNoticed(pointer: keyof typeof NOTICING_MS, isRinging = true): (time: number) => boolean {
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    shownAt.current = Number.POSITIVE_INFINITY;
    if (!isRinging) return;
    return afterPaint(() => {
      shownAt.current = performance.now();
    });
  }, [isRinging]);
  return (time) => time - shownAt.current > NOTICING_MS[pointer];
}
