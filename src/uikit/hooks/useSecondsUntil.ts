import { serverNow } from "@/core/util/serverClock";
import { useRedraw } from "./useRedraw";

/** Returns the whole seconds until a time of the server's clock, or 0 once it has passed. Redraws every second. */
export function useSecondsUntil(time: number): number {
  const seconds = Math.max(0, Math.ceil((time - serverNow()) / 1000));
  useRedraw(seconds > 0);
  return seconds;
}
