import { when } from "mobx";

const TIMEOUT_MS = 5000;

/**
 * Waits for the gateway event of an entity that a request has created or joined, but at most for `TIMEOUT_MS`. Before
 * the event arrives, the entity's page would say that the entity doesn't exist.
 */
export const waitUntilKnown = (isKnown: () => unknown): Promise<void> =>
  when(() => Boolean(isKnown()), { timeout: TIMEOUT_MS }).catch(() => {});
