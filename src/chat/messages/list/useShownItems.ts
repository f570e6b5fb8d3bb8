import { startTransition, useEffect, useRef, useState } from "react";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { afterPaint } from "@/uikit/util/afterPaint";
import type { StreamItem } from "./buildMessageStream";

/** So many items are added in each step. */
const STEP = 12;
const LINE = 22;
const CARD = 68;
/** Of what lies above an item that is gone to, a little is in view. */
const ABOVE = 60;

/** What header, composer and the room above it take of the window. */
let frame = 170;
/** Of the rows with which a list has opened, the room above them included. */
const heights = new WeakMap<MessageRecord, number>();

/** Lets the next opening draw no row more than fills the window. */
export function rememberHeights(items: readonly StreamItem[], list: HTMLElement, room: number): void {
  frame = innerHeight - room;
  let above = 0;
  for (const { dataset, offsetTop, offsetHeight } of list.children as Iterable<HTMLElement>) {
    const item = items.find(({ key }) => key === dataset.item);
    if (item?.kind === "message") heights.set(item.message, offsetTop + offsetHeight - above);
    above = offsetTop + offsetHeight;
  }
}

/** How tall an item will be, good enough to fill a window with. */
function estimateHeight(item: StreamItem): number {
  if (item.kind !== "message") return 30;
  const known = heights.get(item.message);
  if (known) return known;
  const { content, attachments, embeds, reactions, messageReference } = item.message;
  const lines = content.split("\n").length + Math.floor(content.length / 150) + (messageReference ? 1 : 0);
  // Too tall a guess leaves the window unfilled, and a whole further step is drawn before the first frame.
  const hasPicture =
    attachments.some(({ height }) => height) || embeds.some(({ thumbnail, image }) => thumbnail ?? image);
  const below = (hasPicture ? 200 : (attachments.length + embeds.length) * CARD) + (reactions.length ? 32 : 0);
  return (item.isGrouped ? 4 : 42) + lines * LINE + below;
}

interface Range {
  start: number;
  end: number;
}

/** What fills the window from an item on, and a margin on both sides; without an item, up to the end of the list. */
function getRangeAround(items: readonly StreamItem[], key: string | undefined, margin: number): Range {
  const index = key ? items.findIndex((item) => item.key === key) : -1;
  let start = index < 0 ? items.length : index;
  let end = start;
  let room = innerHeight - frame + margin;
  while (room > 0 && end < items.length) room -= estimateHeight(items[end++]!);
  room = Math.max(room, ABOVE + margin);
  while (room > 0 && start > 0) room -= estimateHeight(items[--start]!);
  return { start, end };
}

interface Place {
  /** An item that must be there. */
  focus: string | undefined;
  /** One further up that must come with it. */
  beginning: string | undefined;
  /** The reader follows the end, so that it must always be there. */
  isPinned: boolean;
}

/**
 * The part of a list that is drawn. What the reader sees first is painted first; the rest follows in steps, so that no
 * single one holds up the page.
 */
export function useShownItems(items: readonly StreamItem[], { focus, beginning, isPinned }: Place) {
  const edges = useRef<{ first?: string; last?: string; isAtEnd?: boolean }>({});
  const [, draw] = useState(0);

  // Items come and go on both sides: the edges are known by their keys.
  const indexOf = (key: string | undefined) => (key ? items.findIndex((item) => item.key === key) : -1);
  const { first, last, isAtEnd } = edges.current;
  const end = indexOf(last) + 1;
  // A new message takes its place at once, a page of them in steps.
  let range: Range = {
    start: Math.max(0, indexOf(first)),
    end: isPinned || !end ? items.length : Math.min(items.length, end + (isAtEnd ? 1 : 0)),
  };
  const focused = indexOf(focus);
  const isLost = indexOf(first) < 0 && indexOf(last) < 0;
  const isFocusMissing = focused >= 0 && (focused < range.start || focused >= range.end);
  // A list opens at its place, but a jump glides the last half window of its way.
  const margin = first ? innerHeight / 2 : 0;
  if (isLost || isFocusMissing || range.end <= range.start) {
    range = getRangeAround(items, focus, margin);
    if (beginning) range.start = Math.min(range.start, indexOf(beginning));
  }
  // The first message of a day comes with that day's line, whose height is part of what fills the window.
  if (items[range.start - 1]?.kind === "divider") range.start--;

  // The line of a day moves up with the first message of that day.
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
