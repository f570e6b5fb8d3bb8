import type { Load } from "./loading";
import { type OnDemandOptions, onDemand } from "./onDemand";

const views: { isPrivate: boolean; load: () => Promise<unknown>; preload: () => void }[] = [];

/**
 * An `onDemand` view that is there soon after the start, which doesn't wait for it. Only one in the direct messages waits
 * for the views with `isPrivate`.
 */
export function deferred<Props extends object>(
  load: Load<Props>,
  { isPrivate = false, ...options }: OnDemandOptions & { isPrivate?: boolean } = {},
) {
  const View = onDemand(load, options);
  views.push({ isPrivate, load, preload: View.preload });
  return View;
}

/** Resolves when they have loaded or failed. A view reports its failure when it is drawn. */
export async function preloadDeferred({ isPrivate = false } = {}): Promise<void> {
  const wanted = views.filter((view) => !isPrivate || view.isPrivate);
  for (const { preload } of wanted) preload();
  await Promise.allSettled(wanted.map(({ load }) => load()));
}
