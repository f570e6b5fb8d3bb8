import { useEffect, useReducer } from "react";

/** Draws the component anew every second, for what shows a time that passes. */
export function useRedraw(isActive = true): void {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!isActive) return;
    const timer = setInterval(redraw, 1000);
    return () => clearInterval(timer);
  }, [isActive]);
}
