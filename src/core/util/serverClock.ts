import { observable, runInAction } from "mobx";

const lead = observable.box(0);
let isSynced = false;

/** Whether a response has set the clock. Until then, nothing permanent may depend on `serverNow`: it may be wrong. */
export const isServerTimeKnown = (): boolean => isSynced;

/** How far the server's clock is ahead of this device's, in milliseconds. Timers for server times must observe it. */
export const getClockLead = (): number => lead.get();

/**
 * The time of the server's clock, in milliseconds since 1970. Use it for times that are sent to the server or compared
 * with times from it: the clocks of devices are often minutes or hours off. To measure a duration, use `Date.now()`.
 */
export const serverNow = (): number => Date.now() + getClockLead();

/** Sets the clock from a response's `Date` header: whole seconds, written between `askedAt` and `heardAt`. */
export function syncServerClock(date: string | undefined, askedAt: number, heardAt: number): void {
  const heardLead = Date.parse(date ?? "") + 500 - Math.round((askedAt + heardAt) / 2);
  if (Number.isNaN(heardLead)) return;
  isSynced = true;
  const doubt = 500 + (heardAt - askedAt) / 2;
  // The slower the response, the less precise its time. A device clock that is right within that margin stays in use.
  const isRight = Math.abs(heardLead) <= doubt;
  if (Math.abs(heardLead - lead.get()) > doubt) runInAction(() => lead.set(isRight ? 0 : heardLead));
}
