import { when } from "mobx";

const PATIENCE_MS = 5000;

/**
 * Waits until the gateway has told of what a request made or joined. A page that opened earlier would say that there is
 * no such thing.
 */
export const waitUntilKnown = (isKnown: () => unknown): Promise<void> =>
  when(() => Boolean(isKnown()), { timeout: PATIENCE_MS }).catch(() => {});
