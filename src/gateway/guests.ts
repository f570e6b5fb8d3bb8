import type { normalizeEvent } from "@/core/wire/normalize/events";
import type { EventTable } from "./events";

/** What the rooms above hand to the session; it knows nothing else of them. */
export interface SessionGuests {
  events: EventTable;
  normalizeEvent: typeof normalizeEvent;
  /** Awaited for a while before an account goes: its token still works, and what it has yet to say is said now. */
  leaveAccount?: () => Promise<void>;
  /** Begun once an account stands. */
  enterAccount?: () => Promise<void>;
}

let load: () => Promise<SessionGuests> = () => Promise.reject(new Error("Nobody was invited to the session"));

/** Said at the start of the program; they are fetched when somebody signs in. */
export function inviteGuests(loader: typeof load) {
  load = loader;
}

export const receiveGuests = () => load();
