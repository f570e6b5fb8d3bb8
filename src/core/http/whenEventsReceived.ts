let waitForEvents: () => Promise<void> = () => Promise.resolve();

/** Called by `ConnectionStore`, which owns the gateway. */
export function setEventWaiter(wait: typeof waitForEvents): void {
  waitForEvents = wait;
}

/**
 * Resolves once this window has received all gateway events from before the call, or after a time limit. Await it
 * before a request that replaces a whole list or a set of bits, and build the body afterwards. Otherwise the request
 * would undo changes that were made elsewhere while this window was asleep or offline.
 */
export const whenEventsReceived = (): Promise<void> => waitForEvents();
