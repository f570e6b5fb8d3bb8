import type { Load } from "./loading";
import { type OnDemandOptions, onDemand } from "./onDemand";

const views: { isPrivate: boolean; load: () => Promise<void> }[] = [];

/**
 * An `onDemand` view that is there soon after the start, which doesn't wait for it. Only one in the direct messages waits
 * for the views with `isPrivate`.
 */
export function deferred<Props extends object>(
  load: Load<Props>,
  { isPrivate = false, ...options }: OnDemandOptions & { isPrivate?: boolean } = {},
) {
  const View = onDemand(load, options);
  views.push({ isPrivate, load: View.load });
  return View;
}

/** Rejects if one of them fails. */
export async function loadDeferred({ isPrivate = false } = {}): Promise<void> {
  await Promise.all(views.map((view) => (view.isPrivate || !isPrivate) && view.load()));
}
