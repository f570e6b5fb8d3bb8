let waitForEvents: () => Promise<void> = () => Promise.resolve();

/** Set by the owner of the gateway. */
export function setCurrentWaiter(wait: typeof waitForEvents): void {
  waitForEvents = wait;
}

/**
 * Resolves once this window has heard of all that had happened before the call. Await it before a request that replaces
 * a whole list or a set of bits, and build the body afterwards: what somebody else has changed meanwhile, while this
 * window was asleep or cut off, would be undone by it. If the gateway stays away, what this window knows has to do.
 */
export const whenCurrent = (): Promise<void> => waitForEvents();
