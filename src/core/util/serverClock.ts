import { observable, runInAction } from "mobx";

const lead = observable.box(0);
let isHeard = false;

/** Before the first answer the device's clock stands in, which must not decide anything for good. */
export const isServerTimeKnown = (): boolean => isHeard;

/** How far the server's clock is ahead of this device's, in milliseconds. Timers that wait for its times follow it. */
export const getClockLead = (): number => lead.get();

/**
 * The time by the server's clock, in milliseconds since 1970: for whatever is sent to the server or compared with times
 * that come from it. Devices are often minutes or hours off. What is only measured here goes by `Date.now()`.
 */
export const serverNow = (): number => Date.now() + getClockLead();

/** Sets the clock by an answer's `Date` header, which has whole seconds and was written between the two moments. */
export function hearServerTime(date: string | undefined, askedAt: number, heardAt: number): void {
  const heardLead = Date.parse(date ?? "") + 500 - Math.round((askedAt + heardAt) / 2);
  if (Number.isNaN(heardLead)) return;
  isHeard = true;
  const doubt = 500 + (heardAt - askedAt) / 2;
  // A slow answer tells little, and a device that is right keeps its own time to the millisecond.
  const isRight = Math.abs(heardLead) <= doubt;
  if (Math.abs(heardLead - lead.get()) > doubt) runInAction(() => lead.set(isRight ? 0 : heardLead));
}
