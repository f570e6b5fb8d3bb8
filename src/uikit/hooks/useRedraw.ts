import { useEffect, useReducer } from "react";

/** Redraws the component every second, to show a time that counts up or down. */
export function useRedraw(isActive = true): void {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!isActive) return;
    const timer = setInterval(redraw, 1000);
    return () => clearInterval(timer);
  }, [isActive]);
}
