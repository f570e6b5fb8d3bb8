// Computes scroll positions for a list of messages. `MessageListScrollManager` measures and scrolls.

import type { UserScrollTracker } from "@/uikit/layout/UserScrollTracker";

/** The scroll position and the sizes of a list, in pixels. */
export interface ScrollView {
  readonly top: number;
  readonly width: number;
  readonly height: number;
  readonly contentHeight: number;
}

/** The list begins to follow new messages within this many pixels of its end. */
export const PIN_DISTANCE = 8;
/** A list that follows new messages stops doing so beyond this distance. */
const UNPIN_DISTANCE = 64;
const RESIZE_DISTANCE = 32;
/** Messages are loaded at this distance from the filler, before the user reaches it. */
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
  /** How far the message that the user reads was moved by changes above it. */
  shift: number;
  /** Whether the user is scrolling at the same time. */
  userScroll: Pick<UserScrollTracker, "isScrolling" | "isGoingBack">;
}

/** Returns the scroll position after a change of the layout, so that the user keeps their place. */
export function adjustToLayout({ before, after, wasPinned, shift, userScroll }: Change): {
  top: number;
  isPinned: boolean;
} {
  const end = getEnd(after);
  // If the list becomes too short for its scroll position, the browser scrolls up. Only the rest of the movement is the
  // user's.
  const moved = userScroll.isScrolling ? after.top - Math.min(before.top, end) : 0;
  const distance = getEnd(before) - before.top - moved;
  const isLeaving = distance > PIN_DISTANCE && (moved ? moved < 0 : userScroll.isGoingBack);
  if (wasPinned && !isLeaving) return { top: end, isPinned: true };

  // Near the end, the last lines stay in view when the composer grows or a keyboard opens, unless the width changes.
  const lost = before.width === after.width ? before.height - after.height : 0;
  const isNearEnd = lost !== 0 && distance <= Math.max(Math.abs(lost) + PIN_DISTANCE, RESIZE_DISTANCE);
  const top = clampTop(after, before.top + moved + shift + (isNearEnd ? lost : 0));
  return { top, isPinned: end - top <= PIN_DISTANCE };
}

interface Missing {
  /** Whether some older messages aren't loaded, and have a filler in their place. `after` says this for newer ones. */
  before: boolean;
  after: boolean;
  fillerHeight: number;
  /** A user with unread messages reads downwards, so older messages are loaded only once their filler is in view. */
  hasUnreads: boolean;
}

/** Negative, because part of the filler must be in view. */
const UNREAD_LOAD_DISTANCE = -34;

/** Returns the side on which more messages have to be loaded. */
export function getLoadSide(view: ScrollView, missing: Missing): "before" | "after" | null {
  const { fillerHeight } = missing;
  const distance = missing.hasUnreads ? UNREAD_LOAD_DISTANCE : LOAD_DISTANCE;
  if (missing.before && view.top <= fillerHeight + distance) return "before";
  return missing.after && view.top >= getEnd(view) - fillerHeight - LOAD_DISTANCE ? "after" : null;
}

/**
 * Returns the position of a filler's inner edge if a fast touch scroll is about to reach the outer edge, where it would
 * stop. Both edges look the same, but from the inner one the scroll goes on. Returns null if the outer edge is still
 * far.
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

/** Returns the space to leave beside a row: the usual one, or in a low view, such as on an enlarged page, what is left. */
const fitMargin = (usual: number, view: ScrollView, row: { height: number }): number =>
  Math.max(0, Math.min(usual, (view.height - row.height) / 2));

const FOCUS_MARGIN = { above: 80, below: 120 };

/** Returns the scroll position for a row that takes the focus. If the row is near an edge, the list moves by a page. */
export function showFocused(view: ScrollView, row: { top: number; height: number }): number {
  const bottom = row.top + row.height;
  const above = fitMargin(FOCUS_MARGIN.above, view, row);
  const below = fitMargin(FOCUS_MARGIN.below, view, row);
  if (row.top < view.top + above) return clampTop(view, bottom - view.height + below);
  if (bottom > view.top + view.height - below) return clampTop(view, row.top - above);
  return view.top;
}

const REVEAL_MARGIN = 80;

/** Returns the nearest scroll position that shows all of a row, or at least its beginning. */
export function reveal(view: ScrollView, row: { top: number; height: number }): number {
  if (row.top >= view.top && row.top + row.height <= view.top + view.height) return view.top;
  const margin = fitMargin(REVEAL_MARGIN, view, row);
  const lowest = row.top - margin;
  const highest = row.top + row.height + margin - view.height;
  return clampTop(view, Math.min(lowest, Math.max(view.top, highest)));
}
