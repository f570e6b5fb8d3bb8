import { observable } from "mobx";
import type { Id } from "../wire/common";

/**
 * The id of the user signed in in this window. Only `SessionManager` sets it. Stores and views read it as
 * `UserStore.currentUserId`.
 */
export const currentUserId = observable.box<Id | null>(null);

/**
 * Returns a function that tells whether the account is still the present one. Call that after waiting for anything that
 * isn't a request of the account, such as a file or an answer of the user: a notification click may have switched the
 * account, and the next request would be sent in the name of another one.
 */
export function rememberAccount(): () => boolean {
  const userId = currentUserId.get();
  return () => currentUserId.get() === userId;
}
