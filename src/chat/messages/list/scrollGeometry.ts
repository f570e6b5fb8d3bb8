// Where a list of messages should stand. Numbers in, numbers out: `MessageListScrollManager` does the measuring.

/** How a scrolled list stands, in pixels. */
export interface ScrollView {
  readonly top: number;
  readonly height: number;
  readonly contentHeight: number;
}

/** So near to the end the list begins to follow what is new … */
const PIN_DISTANCE = 8;
/** … and so near it goes on doing so. */
const UNPIN_DISTANCE = 64;
const RESIZE_DISTANCE = 32;
/** Older messages are there before anybody gets to them. */
const LOAD_DISTANCE = 500;

export const getEnd = (view: ScrollView): number => Math.max(0, view.contentHeight - view.height);
export const clampTop = (view: ScrollView, top: number): number => Math.min(Math.max(0, top), getEnd(view));

export const isSameView = (a: ScrollView, b: ScrollView): boolean =>
  a.top === b.top && a.height === b.height && a.contentHeight === b.contentHeight;

/** Whether the list follows the newest message after the user has scrolled. */
export const isPinned = (view: ScrollView, wasPinned: boolean): boolean =>
  getEnd(view) - view.top <= (wasPinned ? UNPIN_DISTANCE : PIN_DISTANCE);

interface Change {
  before: ScrollView;
  after: ScrollView;
  wasPinned: boolean;
  /** How far the message that is being read was moved by what changed above it. */
  shift: number;
}

/** Where to stand after the layout has changed, so that nobody loses their place. */
export function settle({ before, after, wasPinned, shift }: Change): { top: number; isPinned: boolean } {
  const end = getEnd(after);
  // A list that became too short was pushed back by the browser; any other difference is the user's scrolling.
  const wasPushedBack = before.top > end && after.top >= end - 1;
  const top = wasPushedBack ? before.top : after.top;
  const distance = Math.min(Math.max(0, getEnd(before) - top), Math.max(0, end - top));
  if (wasPinned && distance <= UNPIN_DISTANCE) return { top: end, isPinned: true };

  // The field below grows or a keyboard opens: near the end, the last lines stay in sight.
  const lost = before.height - after.height;
  const isNearEnd = lost !== 0 && getEnd(before) - top <= Math.max(Math.abs(lost) + PIN_DISTANCE, RESIZE_DISTANCE);
  return { top: clampTop(after, top + shift + (isNearEnd ? lost : 0)), isPinned: false };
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
