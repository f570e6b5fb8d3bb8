import { useEffect, useReducer } from "react";
import { serverNow } from "@/core/util/serverClock";

/** Counts down to a moment of the server's clock, in whole seconds; 0 once it has come. */
export function useSecondsUntil(time: number): number {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const seconds = Math.max(0, Math.ceil((time - serverNow()) / 1000));
  const isWaiting = seconds > 0;
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setInterval(redraw, 1000);
    return () => clearInterval(timer);
  }, [isWaiting]);
  return seconds;
}
