import type { WheelEvent } from "react";

/** Scrolls the list when the wheel turns above one of its bars. They lie over it, not in it, so the browser wouldn't. */
export function scrollListBelow({ currentTarget, deltaY, ctrlKey }: WheelEvent<HTMLElement>): void {
  // With Ctrl the wheel zooms the page.
  if (ctrlKey) return;
  const list = currentTarget.parentElement?.querySelector("[role=region]");
  // The list has to know that it is the user who moves it: a jump under way ends then.
  list?.dispatchEvent(new Event("wheel"));
  list?.scrollBy(0, deltaY);
}
