import { createAtom } from "mobx";
import { checkAt } from "./checkAt";
import { serverNow } from "./serverClock";

/** The next moment that an observer waits for. */
let next = Number.POSITIVE_INFINITY;
let timer: ReturnType<typeof setTimeout> | undefined;

const arrival = createAtom("isInFuture", undefined, () => {
  clearTimeout(timer);
  next = Number.POSITIVE_INFINITY;
});

/** Whether a server time, in milliseconds since 1970, is in the future. Observers rerun when it is reached. */
export function isInFuture(time: number): boolean {
  if (!(time > serverNow())) return false;
  // The timer is set again even if `time` is the same as before: the clock may have been changed meanwhile.
  if (arrival.reportObserved() && time <= next) {
    next = time;
    clearTimeout(timer);
    timer = checkAt(time, () => {
      next = Number.POSITIVE_INFINITY;
      arrival.reportChanged();
    });
  }
  return true;
}
