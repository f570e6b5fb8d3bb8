import { currentUserId } from "../window/currentUserId";
import { createAbortError } from "./httpTransport";

/**
 * Call this before waiting for something that isn't a request of the account: a prompt, a file, another server. The
 * returned function throws an `AbortError` if the account has changed since, as the account's own requests do. Without
 * it, the next request would be sent in the name of the next account.
 */
export function guardAccount(): () => void {
  const userId = currentUserId.get();
  return () => {
    if (currentUserId.get() !== userId) throw createAbortError();
  };
}
