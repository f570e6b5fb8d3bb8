import { clamp } from "@/core/util/clamp";

export const getSearchPageButtonCount = (windowWidth: number): number =>
  windowWidth <= 420 ? 3 : windowWidth <= 640 ? 5 : 7;

const fromTo = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** Returns the first page, those around the current one, and the last. "left" and "right" stand for skipped pages. */
export function buildSearchPageItems(page: number, pageCount: number, buttons: number): (number | "left" | "right")[] {
  if (pageCount <= buttons) return fromTo(1, pageCount);
  const width = buttons - 2;
  const start = clamp(page - Math.floor(width / 2), 2, pageCount - width);
  const end = start + width - 1;
  return [
    1,
    ...(start > 2 ? (["left"] as const) : []),
    ...fromTo(start, end),
    ...(end < pageCount - 1 ? (["right"] as const) : []),
    pageCount,
  ];
}
