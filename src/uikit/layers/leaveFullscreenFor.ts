/** Nothing shows above what fills the screen, so that ends when something opens outside of it. */
export function leaveFullscreenFor(element: Element): void {
  // If it has just ended by itself, there is nothing to leave.
  if (document.fullscreenElement?.contains(element) === false) document.exitFullscreen().catch(() => {});
}
