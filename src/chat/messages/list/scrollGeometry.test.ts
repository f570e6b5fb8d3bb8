import { expect, test } from "vitest";
import {
  adjustToLayout,
  getLoadSide,
  guardFling,
  isPinned,
  reveal,
  type ScrollView,
  showFocused,
} from "./scrollGeometry";

const view = (top: number, contentHeight = 2000, height = 500): ScrollView => ({
  top,
  width: 800,
  height,
  contentHeight,
});

test.each([
  [1492, false, true],
  [1491, false, false],
  [1436, true, true],
  [1435, true, false],
])("scrolled to %d of 1500, the list follows new messages (it did before: %s): %s", (top, wasPinned, expected) => {
  expect(isPinned(view(top), wasPinned)).toBe(expected);
});

type Change = Parameters<typeof adjustToLayout>[0];
const resting = { isScrolling: false, isGoingBack: false };
const scrolling = { isScrolling: true, isGoingBack: false };
const goingBack = { isScrolling: true, isGoingBack: true };

test.each<[string, Partial<Change>, { top: number; isPinned: boolean }]>([
  ["an image at the end grows", { after: view(1500, 2300) }, { top: 1800, isPinned: true }],
  [
    "the user scrolls away while an image grows",
    { after: view(1400, 2300), userScroll: scrolling },
    { top: 1400, isPinned: false },
  ],
  [
    "a message arrives while a finger rests on the list",
    { after: view(1500, 2300), userScroll: scrolling },
    { top: 1800, isPinned: true },
  ],
  [
    "a message arrives while the user slowly scrolls up",
    { before: view(1485), after: view(1485, 2050), userScroll: goingBack },
    { top: 1485, isPinned: false },
  ],
  [
    "a message arrives while the user slowly scrolls back down",
    { before: view(1485), after: view(1485, 2050), userScroll: scrolling },
    { top: 1550, isPinned: true },
  ],
  [
    "the composer grows while the list follows new messages",
    { after: view(1500, 2000, 400) },
    { top: 1600, isPinned: true },
  ],
  // The browser has scrolled the list back in between, and the values don't show how far.
  [
    "the emptied composer shrinks, and its long message is added",
    { after: view(1434, 2092, 566) },
    { top: 1526, isPinned: true },
  ],
  [
    "the window grows, and the messages get first shorter, then longer",
    { after: view(700, 1900, 700) },
    { top: 1200, isPinned: true },
  ],
  [
    "older messages are loaded above",
    { before: view(300), after: view(300, 5000), wasPinned: false, shift: 3000 },
    { top: 3300, isPinned: false },
  ],
  [
    "the user scrolls on while older messages are loaded above",
    { before: view(300), after: view(250, 5000), wasPinned: false, shift: 3000, userScroll: scrolling },
    { top: 3250, isPinned: false },
  ],
  [
    "something above disappears, and the browser has scrolled the shortened list back",
    { before: view(1400), after: view(1300, 1800), wasPinned: false, shift: -200 },
    { top: 1200, isPinned: false },
  ],
  [
    "the composer grows while the list is near its end",
    { before: view(1460), after: view(1460, 2000, 460), wasPinned: false },
    { top: 1500, isPinned: false },
  ],
  [
    "the composer grows while the list is further up",
    { before: view(1450), after: view(1450, 2000, 460), wasPinned: false },
    { top: 1450, isPinned: false },
  ],
])("the list has the right scroll position after this change: %s", (_, change, expected) => {
  const unchanged = { before: view(1500), after: view(1500), wasPinned: true, shift: 0, userScroll: resting };
  expect(adjustToLayout({ ...unchanged, ...change })).toEqual(expected);
});

const missing = { before: true, after: true, fillerHeight: 2000, hasUnreads: false };

test.each([
  [2500, missing, "before"],
  [2501, missing, null],
  [1966, { ...missing, hasUnreads: true }, "before"],
  [1967, { ...missing, hasUnreads: true }, null],
  [2500, { ...missing, before: false }, null],
  [5000, missing, "after"],
  [4999, missing, null],
])("scrolled to %d of 7500, with the gaps %j, the list loads messages on this side: %s", (top, gaps, expected) => {
  expect(getLoadSide(view(top, 8000), gaps)).toBe(expected);
});

test("a fast touch scroll goes on inside the filler, instead of stopping at its outer edge", () => {
  expect(guardFling(view(300, 8000), 700, missing)).toBe(1500);
  expect(guardFling(view(500, 8000), 700, missing)).toBeNull();
  expect(guardFling(view(7300, 8000), 6900, missing)).toBe(6000);
});

test("a row that takes the focus near an edge is brought to the other side of the view", () => {
  expect(showFocused(view(700), { top: 760, height: 40 })).toBe(420);
  expect(showFocused(view(700), { top: 1060, height: 40 })).toBe(980);
  expect(showFocused(view(700), { top: 900, height: 40 })).toBe(700);
});

test.each([
  ["above", 500],
  ["below", 1100],
])("on an enlarged page, all of a row %s that takes the focus is in view", (_, top) => {
  for (const height of [56, 122, 190])
    for (const show of [showFocused, reveal]) {
      const start = show(view(700, 2000, height), { top, height: 50 });
      expect([start <= top, start + height >= top + 50]).toEqual([true, true]);
    }
});
