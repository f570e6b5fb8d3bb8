import { type RefCallback, useCallback, useState } from "react";

/** Returns a `ref` for an element, and whether the pointer has been over that element for `delay` milliseconds. */
export function useHover(delay = 0): [RefCallback<Element>, boolean] {
  const [isHovering, setIsHovering] = useState(false);
  const ref = useCallback(
    (element: Element | null) => {
      let timer: ReturnType<typeof setTimeout>;
      const handleEnter = () => {
        timer = setTimeout(() => setIsHovering(true), delay);
      };
      const handleLeave = () => {
        clearTimeout(timer);
        setIsHovering(false);
      };
      element?.addEventListener("pointerenter", handleEnter);
      element?.addEventListener("pointerleave", handleLeave);
      return () => {
        clearTimeout(timer);
        element?.removeEventListener("pointerenter", handleEnter);
        element?.removeEventListener("pointerleave", handleLeave);
      };
    },
    [delay],
  );
  return [ref, isHovering];
}
