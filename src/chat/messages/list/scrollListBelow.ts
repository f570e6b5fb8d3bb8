import type { WheelEvent } from "react";

/** Scrolls the list when the wheel turns over one of its bars. The browser doesn't, as they aren't inside the list. */
export function scrollListBelow({ currentTarget, deltaY, ctrlKey }: WheelEvent<HTMLElement>): void {
  // With Ctrl the wheel zooms the page.
  if (ctrlKey) return;
  const list = currentTarget.parentElement?.querySelector("[role=region]");
  // This event tells the list that the user scrolls, which ends a running jump.
  list?.dispatchEvent(new Event("wheel"));
  list?.scrollBy(0, deltaY);
}
