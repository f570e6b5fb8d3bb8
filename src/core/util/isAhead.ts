import { createAtom } from "mobx";
import { runAt } from "./runAt";
import { serverNow } from "./serverClock";

/** The next moment that an observer waits for. */
let next = Number.POSITIVE_INFINITY;
let timer: ReturnType<typeof setTimeout> | undefined;

const arrival = createAtom("isAhead", undefined, () => {
  clearTimeout(timer);
  next = Number.POSITIVE_INFINITY;
});

/** Whether a moment of the server's clock, in milliseconds since 1970, is still to come. Observers hear when it has. */
export function isAhead(time: number): boolean {
  if (!(time > serverNow())) return false;
  // Also for the same moment as before: the clock may have been set since.
  if (arrival.reportObserved() && time <= next) {
    next = time;
    clearTimeout(timer);
    timer = runAt(time, () => {
      next = Number.POSITIVE_INFINITY;
      arrival.reportChanged();
    });
  }
  return true;
}
