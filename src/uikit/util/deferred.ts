import type { Load } from "./loading";
import { onDemand } from "./onDemand";

/** Which starts show a view at once: those on a phone, those in the direct messages, or hardly any. */
type NeededBy = "phone" | "private" | "none";

const views: { neededBy: NeededBy; load: () => Promise<unknown>; preload: () => void }[] = [];

/** An `onDemand` view that every session fetches soon, but that most starts don't have to wait for. */
export function deferred<Props extends object>(load: Load<Props>, neededBy: NeededBy = "none") {
  const View = onDemand(load);
  views.push({ neededBy, load, preload: View.preload });
  return View;
}

/** Resolves when they have loaded or failed. A view reports its failure when it is drawn. */
export async function preloadDeferred(only?: NeededBy): Promise<void> {
  const wanted = views.filter(({ neededBy }) => !only || neededBy === only);
  for (const { preload } of wanted) preload();
  await Promise.allSettled(wanted.map(({ load }) => load()));
}
