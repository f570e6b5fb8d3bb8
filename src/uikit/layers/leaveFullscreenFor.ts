import { WindowStore } from "@/core/window/WindowStore";

/** Ends fullscreen if `element` lies outside of the fullscreen element, where it would be invisible. */
export function leaveFullscreenFor(element: Element): void {
  // Reads the document, because `WindowStore` is updated a frame later.
  if (document.fullscreenElement?.contains(element) === false) WindowStore.leaveFullscreen();
}
