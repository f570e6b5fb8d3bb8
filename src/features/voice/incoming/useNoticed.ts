import { useEffect, useRef } from "react";
import { afterPaint } from "@/uikit/util/afterPaint";

/** Milliseconds. A finger that lands sooner was on its way to the page, such as to the composer, where Accept is now. */
const NOTICING_MS = 800;

/** Tells whether a ring has been in view for long enough to be meant by what happens at a time. */
export function useNoticed(isRinging = true): (time: number) => boolean {
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    shownAt.current = Number.POSITIVE_INFINITY;
    if (!isRinging) return;
    return afterPaint(() => {
      shownAt.current = performance.now();
    });
  }, [isRinging]);
  return (time) => time - shownAt.current > NOTICING_MS;
}
