import { WindowStore } from "@/core/window/WindowStore";

/** Nothing shows above what fills the screen, so that ends when something opens outside of it. */
export function leaveFullscreenFor(element: Element): void {
  if (WindowStore.fullscreenElement?.contains(element) === false) WindowStore.leaveFullscreen();
}
