import { serverNow } from "./serverClock";

/** The longest timer. Timers stand still while the device sleeps, so one for hours could be hours late. */
const LONGEST_WAIT = 60_000;

/**
 * Calls `look` at a server time, in milliseconds since 1970, but after a minute at the latest. `look` must check the
 * time, and call `checkAt` again if it is too early.
 */
export const checkAt = (time: number, look: () => void) => setTimeout(look, Math.min(time - serverNow(), LONGEST_WAIT));
