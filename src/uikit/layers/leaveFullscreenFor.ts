import { WindowStore } from "@/core/window/WindowStore";

/** Nothing shows above what fills the screen, so that ends when something opens outside of it. */
export function leaveFullscreenFor(element: Element): void {
  // The store hears of it a frame later.
  if (document.fullscreenElement?.contains(element) === false) WindowStore.leaveFullscreen();
}
