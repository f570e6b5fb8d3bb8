import { type KeyboardEvent, type ReactNode, useLayoutEffect, useMemo, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { Scroller } from "@/uikit/layout/Scroller";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import styles from "./Masonry.module.css";
import { findNeighbour, getMasonryColumnCount, layOutMasonry } from "./masonryLayout";

const OVERSCAN = 480;
/** The scroll position is rounded to this, so that not every scroll event redraws the tiles. */
const SCROLL_STEP = 120;
const ARROWS: Record<string, [across: number, down: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

export interface MasonryItem {
  id: string;
  width?: number | null;
  height?: number | null;
}

interface MasonryGridProps<Item> {
  items: readonly Item[];
  minColumns?: number;
  /** Only the active tile is in the tab order; the arrow keys lead to the others. */
  renderItem: (item: Item, isActive: boolean) => ReactNode;
  /** Shown below the tiles. */
  children?: ReactNode;
}

/** A grid of tiles with the same width and different heights. Only tiles near the viewport are drawn. */
export function MasonryGrid<Item extends MasonryItem>(props: MasonryGridProps<Item>) {
  const { items, minColumns, renderItem, children } = props;
  const scroller = useRef<ScrollerHandle>(null);
  const grid = useRef<HTMLDivElement>(null);
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [scrollTop, setScrollTop] = useState(0);
  const [activeId, setActiveId] = useState<string>();
  const active = Math.max(
    0,
    items.findIndex(({ id }) => id === activeId),
  );
  const { boxes, height } = useMemo(
    () => layOutMasonry(size.width ? items : [], size.width, getMasonryColumnCount(size.width, minColumns)),
    [items, size.width, minColumns],
  );

  function measure() {
    const node = scroller.current?.getScrollerNode();
    if (node && grid.current) setSize({ width: grid.current.clientWidth, height: node.clientHeight });
  }
  useLayoutEffect(measure, []);

  function handleKeyDown(event: KeyboardEvent) {
    const [across, down] = ARROWS[event.key] ?? [];
    if (across === undefined || down === undefined) return;
    event.preventDefault();
    const next = findNeighbour(boxes, active, document.dir === "rtl" ? -across : across, down);
    flushSync(() => setActiveId(items[next]!.id));
    grid.current?.querySelector<HTMLElement>('[data-grid-item][tabindex="0"]')?.focus();
  }

  return (
    <Scroller
      ref={scroller}
      fade={false}
      // The search field keeps the focus: a pressed tile may disappear at once, and the user may go on typing.
      onMouseDown={keepFieldFocus}
      onResize={measure}
      onScroll={({ currentTarget }) => setScrollTop(Math.round(currentTarget.scrollTop / SCROLL_STEP) * SCROLL_STEP)}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: handles the arrow keys of the tiles */}
      <div ref={grid} className={styles.grid} style={{ height }} onKeyDown={handleKeyDown}>
        {boxes.map(({ start, top, width, height }, index) => {
          const isNear = top + height > scrollTop - OVERSCAN && top < scrollTop + size.height + OVERSCAN;
          const item = items[index]!;
          return (
            (isNear || index === active) && (
              // biome-ignore lint/a11y/noStaticElementInteractions: only tracks which tile has the focus
              <div
                key={item.id}
                className={styles.box}
                style={{ insetInlineStart: start, top, width, height }}
                onFocus={() => setActiveId(item.id)}
              >
                {renderItem(item, index === active)}
              </div>
            )
          );
        })}
      </div>
      {children}
    </Scroller>
  );
}
