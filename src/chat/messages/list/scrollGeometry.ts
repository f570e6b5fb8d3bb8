// Where a list of messages should stand. Numbers in, numbers out: `MessageListScrollManager` does the measuring.

import type { ScrollHand } from "@/uikit/layout/ScrollHand";

/** How a scrolled list stands, in pixels. */
export interface ScrollView {
  readonly top: number;
  readonly width: number;
  readonly height: number;
  readonly contentHeight: number;
}

/** So near to the end the list begins to follow what is new … */
export const PIN_DISTANCE = 8;
/** … and so near it goes on doing so. */
const UNPIN_DISTANCE = 64;
const RESIZE_DISTANCE = 32;
/** Older messages are there before anybody gets to them. */
const LOAD_DISTANCE = 500;

export const getEnd = (view: ScrollView): number => Math.max(0, view.contentHeight - view.height);
export const clampTop = (view: ScrollView, top: number): number => Math.min(Math.max(0, top), getEnd(view));

export const isSameLayout = (a: ScrollView, b: ScrollView): boolean =>
  a.width === b.width && a.height === b.height && a.contentHeight === b.contentHeight;

/** Whether the list follows the newest message after the user has scrolled. */
export const isPinned = (view: ScrollView, wasPinned: boolean): boolean =>
  getEnd(view) - view.top <= (wasPinned ? UNPIN_DISTANCE : PIN_DISTANCE);

interface Change {
  before: ScrollView;
  after: ScrollView;
  wasPinned: boolean;
  /** How far the message that is being read was moved by what changed above it. */
  shift: number;
  /** What the user does at the same time. */
  hand: Pick<ScrollHand, "isScrolling" | "isGoingBack">;
}

/** Where to stand after the layout has changed, so that nobody loses their place. */
export function settle({ before, after, wasPinned, shift, hand }: Change): { top: number; isPinned: boolean } {
  const end = getEnd(after);
  // A list that becomes too short is pushed back by the browser. Only the rest of the way is the user's.
  const moved = hand.isScrolling ? after.top - Math.min(before.top, end) : 0;
  const distance = getEnd(before) - before.top - moved;
  const isLeaving = distance > PIN_DISTANCE && (moved ? moved < 0 : hand.isGoingBack);
  if (wasPinned && !isLeaving) return { top: end, isPinned: true };

  // The field below grows or a keyboard opens: near the end, the last lines stay in sight. Not so in another window.
  const lost = before.width === after.width ? before.height - after.height : 0;
  const isNearEnd = lost !== 0 && distance <= Math.max(Math.abs(lost) + PIN_DISTANCE, RESIZE_DISTANCE);
  const top = clampTop(after, before.top + moved + shift + (isNearEnd ? lost : 0));
  return { top, isPinned: end - top <= PIN_DISTANCE };
}

interface Missing {
  /** Older or newer messages that aren't loaded, each with a filler in their place. */
  before: boolean;
  after: boolean;
  fillerHeight: number;
  /** Whoever has unread messages reads downwards: older ones wait until they are asked for. */
  hasUnreads: boolean;
}

const UNREAD_LOAD_DISTANCE = -34;

/** The side on which more messages are wanted. */
export function getLoadSide(view: ScrollView, missing: Missing): "before" | "after" | null {
  const { fillerHeight } = missing;
  const distance = missing.hasUnreads ? UNREAD_LOAD_DISTANCE : LOAD_DISTANCE;
  if (missing.before && view.top <= fillerHeight + distance) return "before";
  return missing.after && view.top >= getEnd(view) - fillerHeight - LOAD_DISTANCE ? "after" : null;
}

/**
 * Keeps a fling inside a filler from running into its outer edge, where it would die: it goes on from the inner edge,
 * which looks the same. Null leaves the list alone.
 */
export function guardFling(view: ScrollView, previousTop: number, missing: Missing): number | null {
  const step = view.top - previousTop;
  const { fillerHeight } = missing;
  if (missing.before && step < 0 && view.top < fillerHeight && view.top + step <= 0)
    return Math.max(0, fillerHeight - view.height);
  const fillerTop = view.contentHeight - fillerHeight;
  if (missing.after && step > 0 && view.top + view.height > fillerTop && view.top + step >= getEnd(view))
    return fillerTop;
  return null;
}

const FOCUS_MARGIN = { above: 80, below: 120 };

/** Where to stand so that a row that takes the focus is in view: past an edge, the list turns a page. */
export function showFocused(view: ScrollView, row: { top: number; height: number }): number {
  const bottom = row.top + row.height;
  if (row.top < view.top + FOCUS_MARGIN.above) return clampTop(view, bottom - view.height + FOCUS_MARGIN.below);
  if (bottom > view.top + view.height - FOCUS_MARGIN.below) return clampTop(view, row.top - FOCUS_MARGIN.above);
  return view.top;
}

const REVEAL_MARGIN = 80;

/** The shortest way to see all of a row, or at least its beginning. */
export function reveal(view: ScrollView, row: { top: number; height: number }): number {
  if (row.top >= view.top && row.top + row.height <= view.top + view.height) return view.top;
  const lowest = row.top - REVEAL_MARGIN;
  const highest = row.top + row.height + REVEAL_MARGIN - view.height;
  return clampTop(view, Math.min(lowest, Math.max(view.top, highest)));
}
