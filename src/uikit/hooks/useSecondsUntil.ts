import { serverNow } from "@/core/util/serverClock";
import { useRedraw } from "./useRedraw";

/** Counts down to a moment of the server's clock, in whole seconds; 0 once it has come. */
export function useSecondsUntil(time: number): number {
  const seconds = Math.max(0, Math.ceil((time - serverNow()) / 1000));
  useRedraw(seconds > 0);
  return seconds;
}
