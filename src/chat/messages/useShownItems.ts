import { startTransition, useEffect, useRef, useState } from "react";
import { afterPaint } from "@/uikit/afterPaint";
import type { StreamItem } from "./buildMessageStream";

/** So many items are drawn at once, and so many in each step after that. */
const FIRST = 16;
const STEP = 12;
const LINE = 22;

/** How tall an item will be, good enough to fill a window with. */
function estimateHeight(item: StreamItem): number {
  if (item.kind !== "message") return 40;
  const { content, attachments, embeds } = item.message;
  const lines = content.split("\n").length + Math.floor(content.length / 100);
  return (item.isGrouped ? 4 : 42) + lines * LINE + (attachments.length || embeds.length ? 200 : 0);
}

/** How many items, walking from one in a direction, fill the window. */
function countToFill(items: readonly StreamItem[], from: number, step: 1 | -1): number {
  let height = 0;
  let count = 0;
  for (let index = from; items[index] && (count < FIRST || height < innerHeight); index += step) {
    height += estimateHeight(items[index]!);
    count++;
  }
  return count;
}

interface Range {
  start: number;
  end: number;
}

/** What surrounds an item; without one, the end of the list. */
function getRangeAround(items: readonly StreamItem[], key: string | undefined): Range {
  const index = key ? items.findIndex((item) => item.key === key) : -1;
  if (index < 0) return { start: items.length - countToFill(items, items.length - 1, -1), end: items.length };
  return { start: Math.max(0, index - FIRST / 2), end: index + countToFill(items, index, 1) };
}

interface Place {
  /** An item that must be there. */
  focus: string | undefined;
  /** The reader follows the end, so that it must always be there. */
  isPinned: boolean;
}

/**
 * The part of a list that is drawn. What the reader sees first is painted first; the rest follows in steps, so that no
 * single one holds up the page.
 */
export function useShownItems(items: readonly StreamItem[], { focus, isPinned }: Place) {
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
  if (items[range.start - 1]?.kind === "divider") range.start--;
  const focused = indexOf(focus);
  const isLost = indexOf(first) < 0 && indexOf(last) < 0;
  const isFocusMissing = focused >= 0 && (focused < range.start || focused >= range.end);
  if (isLost || isFocusMissing || range.end <= range.start) range = getRangeAround(items, focus);

  // The line of a day moves up with the first message of that day.
  const remember = ({ start, end }: Range) => {
    const first = items[start]?.kind === "divider" ? items[start + 1] : items[start];
    edges.current = { first: first?.key, last: items[end - 1]?.key, isAtEnd: end === items.length };
  };
  remember(range);

  const isComplete = { before: range.start === 0, after: range.end === items.length };
  useEffect(() => {
    if (range.start === 0 && range.end === items.length) return;
    return afterPaint(() => {
      remember({ start: Math.max(0, range.start - STEP), end: Math.min(items.length, range.end + STEP) });
      startTransition(() => draw((count) => count + 1));
    });
  });
  return { shown: items.slice(range.start, range.end), isComplete };
}
