import type { Load } from "./loadComponent";
import { onDemand } from "./onDemand";

/** Which starts show a view at once: those on a phone, those in the direct messages, or hardly any. */
type NeededBy = "phone" | "private" | "none";

const views: { neededBy: NeededBy; preload: () => void }[] = [];

/** An `onDemand` view that every session fetches soon, but that most starts don't have to wait for. */
export function deferred<Props extends object>(load: Load<Props>, neededBy: NeededBy = "none") {
  const View = onDemand(load);
  views.push({ neededBy, preload: View.preload });
  return View;
}

export function preloadDeferred(only?: NeededBy): void {
  for (const { neededBy, preload } of views) if (!only || neededBy === only) preload();
}
