import type { Load } from "./loading";
import { type OnDemandOptions, onDemand } from "./onDemand";

const views: { isPrivate: boolean; load: () => Promise<void> }[] = [];

/**
 * Returns an `onDemand` view that loads soon after the app has started. Views with `isPrivate` are part of the
 * direct messages: if the app starts there, it first waits until these views have loaded.
 */
export function deferred<Props extends object>(
  load: Load<Props>,
  { isPrivate = false, ...options }: OnDemandOptions & { isPrivate?: boolean } = {},
) {
  const View = onDemand(load, options);
  views.push({ isPrivate, load: View.load });
  return View;
}

/** Loads all deferred views, or only those with `isPrivate`. Rejects if one of them fails. */
export async function loadDeferred({ isPrivate = false } = {}): Promise<void> {
  await Promise.all(views.map((view) => (view.isPrivate || !isPrivate) && view.load()));
}
