import { useState } from "react";

interface ListNavigationOptions {
  itemCount: number;
  initialIndex?: number;
  /** Wraps around at the ends. */
  loop?: boolean;
  onSelect?: (index: number) => void;
}

type Direction = "down" | "up" | "home" | "end";

/** Tracks a list's keyboard selection and its hovered item separately. */
export function useListKeyboardNavigation({
  itemCount,
  initialIndex = 0,
  loop = true,
  onSelect,
}: ListNavigationOptions) {
  const limit = (index: number) => Math.min(Math.max(0, index), itemCount - 1);
  const [chosenIndex, setSelectedIndex] = useState(initialIndex);
  const [hoverIndex, setHoverIndex] = useState(-1);
  // Clamps the selection when the list shrinks.
  const selectedIndex = itemCount > 0 ? limit(chosenIndex) : -1;
  const kept = itemCount > 0 ? selectedIndex : initialIndex;
  if (kept !== chosenIndex) setSelectedIndex(kept);

  function handleKeyboardNavigation(direction: Direction) {
    if (itemCount === 0) return;
    const wrap = (index: number) => (loop ? (index + itemCount) % itemCount : limit(index));
    const targets = { down: wrap(selectedIndex + 1), up: wrap(selectedIndex - 1), home: 0, end: itemCount - 1 };
    setSelectedIndex(targets[direction]);
  }

  return {
    selectedIndex,
    hoverIndex,
    setSelectedIndex,
    handleKeyboardNavigation,
    handleMouseEnter: setHoverIndex,
    handleMouseLeave: () => setHoverIndex(-1),
    reset() {
      setSelectedIndex(initialIndex);
      setHoverIndex(-1);
    },
    selectCurrent() {
      if (selectedIndex >= 0) onSelect?.(selectedIndex);
    },
  };
}
