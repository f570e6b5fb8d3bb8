import type { Id } from "@/core/wire/common";
import type { normalizeEvent } from "@/core/wire/normalize/events";
import type { EventTable } from "./events";

/** Callbacks injected by higher layers. */
export interface SessionHooks {
  events: EventTable;
  normalizeEvent: typeof normalizeEvent;
  /** Sends pending changes before an account is left, while its token still works. Awaited with a time limit. */
  leaveAccount?: () => Promise<void>;
  /** Erases the stored data of an account that was signed out or whose login was refused, in this window or another. */
  forgetAccount?: (userId: Id) => Promise<void>;
  /** Erases the user's own pictures and sounds, once no account is left on the device. */
  forgetFiles?: () => Promise<void>;
}

let load: () => Promise<SessionHooks> = () => Promise.reject(new Error("No session hooks are registered"));

/** Called at start-up, before the signed-in chunk with the hooks has loaded. */
export function setSessionHooksLoader(loader: typeof load) {
  load = loader;
}

export const loadSessionHooks = () => load();
