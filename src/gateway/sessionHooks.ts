import type { Id } from "@/core/wire/common";
import type { normalizeEvent } from "@/core/wire/normalize/events";
import type { EventTable } from "./events";

/** Callbacks injected by higher layers. */
export interface SessionHooks {
  events: EventTable;
  normalizeEvent: typeof normalizeEvent;
  /** Runs before an account is left, while its token still works: sends what is pending. Awaited with a time limit. */
  leaveAccount?: () => Promise<void>;
  /** Erases what the device keeps of an account that was signed out or removed, in this window or another. */
  forgetAccount?: (userId: Id) => Promise<void>;
  /** Erases the pictures and sounds of people's own, once no account is left on the device. */
  forgetFiles?: () => Promise<void>;
}

let load: () => Promise<SessionHooks> = () => Promise.reject(new Error("No session hooks are registered"));

/** Set at start-up. The hooks lie in the signed-in chunk, which loads when somebody signs in. */
export function setSessionHooksLoader(loader: typeof load) {
  load = loader;
}

export const loadSessionHooks = () => load();
