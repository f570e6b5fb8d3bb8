import type { RefObject } from "react";
import { useEffect, useRef, useState } from "react";
import { afterPaint } from "../util/afterPaint";

/** Whether the element's text is cut off. Measured again when it is resized or `text` changes. */
export function useIsTextOverflowing(ref: RefObject<HTMLElement | null>, text: string): boolean {
  const [isOverflowing, setIsOverflowing] = useState(false);
  const last = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text may overflow a box of the same size
  useEffect(() => {
    const element = ref.current;
    if (!element) return;
    const resizes = new ResizeObserver(() => {
      const isCutOff = element.scrollWidth > element.clientWidth + 1;
      // Setting an equal state could still make React draw once more.
      if (isCutOff !== last.current) setIsOverflowing(isCutOff);
      last.current = isCutOff;
    });
    const cancel = afterPaint(() => resizes.observe(element));
    return () => {
      cancel();
      resizes.disconnect();
    };
  }, [ref, text]);
  return isOverflowing;
}
