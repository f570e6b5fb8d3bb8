import { serverNow } from "./serverClock";

/** The most that a timer can wait; with more it fires at once. */
const LONGEST_WAIT = 2 ** 31 - 1;

/** Has `look` called at a moment of the server's clock, in milliseconds since 1970. One that is weeks away takes several looks. */
export const runAt = (time: number, look: () => void) => setTimeout(look, Math.min(time - serverNow(), LONGEST_WAIT));
