import { startTransition, useEffect, useRef, useState } from "react";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { afterPaint } from "@/uikit/util/afterPaint";
import type { StreamItem } from "./buildMessageStream";

/** The number of items that each step adds on either side. */
const STEP = 12;
/** The estimated heights of a line of text and of a file's or link's card, in pixels. */
const LINE = 22;
const CARD = 68;
/** Pixels that are in view above an item that the list opens at. */
const ABOVE = 60;

/** The part of the window's height that isn't the list's, in pixels. */
let heightOutsideList = 170;
/** The measured heights of rows, each with the space above it. */
const heights = new WeakMap<MessageRecord, number>();

/** Remembers the heights of the drawn rows, so that the channel next opens with just as many as fill the window. */
export function rememberHeights(items: readonly StreamItem[], list: HTMLElement, room: number): void {
  heightOutsideList = innerHeight - room;
  let above = 0;
  for (const { dataset, offsetTop, offsetHeight } of list.children as Iterable<HTMLElement>) {
    const item = items.find(({ key }) => key === dataset.item);
    if (item?.kind === "message") heights.set(item.message, offsetTop + offsetHeight - above);
    above = offsetTop + offsetHeight;
  }
}

/** Estimates an item's height in pixels. */
function estimateHeight(item: StreamItem): number {
  if (item.kind !== "message") return 30;
  const known = heights.get(item.message);
  if (known) return known;
  const { content, attachments, embeds, reactions, messageReference } = item.message;
  const lines = content.split("\n").length + Math.floor(content.length / 150) + (messageReference ? 1 : 0);
  // If the estimate is too high, the window isn't filled, and a whole further step is drawn before the first frame.
  const hasPicture =
    attachments.some(({ height }) => height) || embeds.some(({ thumbnail, image }) => thumbnail ?? image);
  const below = (hasPicture ? 200 : (attachments.length + embeds.length) * CARD) + (reactions.length ? 32 : 0);
  return (item.isGrouped ? 4 : 42) + lines * LINE + below;
}

interface Range {
  start: number;
  end: number;
}

/** Returns the items that fill the window from `key` on, or else the last ones, plus `margin` pixels on both sides. */
function getRangeAround(items: readonly StreamItem[], key: string | undefined, margin: number): Range {
  const index = key ? items.findIndex((item) => item.key === key) : -1;
  let start = index < 0 ? items.length : index;
  let end = start;
  let room = innerHeight - heightOutsideList + margin;
  while (room > 0 && end < items.length) room -= estimateHeight(items[end++]!);
  room = Math.max(room, ABOVE + margin);
  while (room > 0 && start > 0) room -= estimateHeight(items[--start]!);
  return { start, end };
}

interface RequiredItems {
  /** The key of an item that must be drawn. */
  focus: string | undefined;
  /** The key of an item further up that must be drawn with it. */
  beginning: string | undefined;
  /** Whether the list follows its end, which must be drawn then. */
  isPinned: boolean;
}

/**
 * Returns the items that are drawn: first those in view, then more in steps, so that no step blocks the page for long.
 */
export function useShownItems(items: readonly StreamItem[], { focus, beginning, isPinned }: RequiredItems) {
  const edges = useRef<{ first?: string; last?: string; isAtEnd?: boolean }>({});
  const [, draw] = useState(0);

  // The edges are stored as keys, because items are added and removed on both sides. A run of blocked messages gets
  // another key when older ones join it, but still has the message of the former one.
  const indexOf = (key: string | undefined) =>
    items.findIndex(
      (item) =>
        item.key === key || (item.kind === "blocked" && item.messages.some(({ message }) => message.id === key)),
    );
  const { first, last, isAtEnd } = edges.current;
  const end = indexOf(last) + 1;
  // One new message is drawn at once, but a whole page of new messages in steps.
  let range: Range = {
    start: Math.max(0, indexOf(first)),
    end: isPinned || !end ? items.length : Math.min(items.length, end + (isAtEnd ? 1 : 0)),
  };
  const focused = indexOf(focus);
  // While the user reads older messages, what is drawn stays, even if a ban has deleted the messages at both edges.
  const isLost = (isPinned || focused >= 0) && indexOf(first) < 0 && indexOf(last) < 0;
  const isFocusMissing = focused >= 0 && (focused < range.start || focused >= range.end);
  // A jump scrolls through the last half screen before its target, so this part must be drawn, too.
  const margin = first ? innerHeight / 2 : 0;
  if (isLost || isFocusMissing || range.end <= range.start) {
    range = getRangeAround(items, focus, margin);
    if (beginning) range.start = Math.min(range.start, indexOf(beginning));
  }
  // The first message of a day comes with that day's divider, whose height is part of what fills the window.
  if (items[range.start - 1]?.kind === "divider") range.start--;

  // A day's divider moves up when older messages of that day are loaded, so the message below it is stored.
  const remember = ({ start, end }: Range) => {
    const first = items[start]?.kind === "divider" ? items[start + 1] : items[start];
    edges.current = { first: first?.key, last: items[end - 1]?.key, isAtEnd: end === items.length };
  };
  remember(range);

  const isComplete = { before: range.start === 0, after: range.end === items.length };
  const showMore = () => {
    remember({ start: Math.max(0, range.start - STEP), end: Math.min(items.length, range.end + STEP) });
    draw((count) => count + 1);
  };
  useEffect(() => {
    if (!isComplete.before || !isComplete.after) return afterPaint(() => startTransition(showMore));
  });
  return { shown: items.slice(range.start, range.end), isComplete, showMore };
}
