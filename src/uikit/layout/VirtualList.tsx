import { compareShallow } from "mobx";
import {
  type ComponentProps,
  type Key,
  type ReactNode,
  type Ref,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";
import { computeRowOffsets, extendRange, findRowAt } from "./rowOffsets";
import { Scroller } from "./Scroller";
import type { ScrollerHandle } from "./ScrollerHandle";
import styles from "./VirtualList.module.css";

export interface VirtualListHandle {
  scrollToRow: (index: number, align?: "start" | "nearest") => void;
  scrollToTop: () => void;
}

interface VirtualListProps extends Omit<ComponentProps<"div">, "ref" | "children" | "onResize"> {
  ref?: Ref<VirtualListHandle>;
  count: number;
  /** In pixels. Memoize a function: the list is measured again when it changes. */
  rowHeight: number | ((index: number) => number);
  renderRow: (index: number) => ReactNode;
  /** For rows that have state, such as the focus or an open menu. Without `getKey`, row elements are recycled. */
  getKey?: (index: number) => Key;
  /** Scrolls with the list, above the first row. */
  header?: ReactNode;
  /** Draws what stays at the top edge, such as the header of the section that the first visible row belongs to. */
  renderSticky?: (firstVisible: number) => ReactNode;
  /** Pixels drawn beyond each edge. */
  overscan?: number;
  /** Gets the indexes of the first and the last visible row. */
  onRangeChange?: (first: number, last: number) => void;
  /** Attributes of the element around the rows, such as its role. */
  listProps?: ComponentProps<"div">;
}

/** A scrolling list of rows with known heights that draws only those near the viewport. */
export function VirtualList({
  ref,
  count,
  rowHeight,
  renderRow,
  getKey,
  header,
  renderSticky,
  overscan = 240,
  onRangeChange,
  listProps,
  onScroll,
  ...rest
}: VirtualListProps) {
  const scroller = useRef<ScrollerHandle>(null);
  const list = useRef<HTMLDivElement>(null);
  const offsets = useMemo(() => computeRowOffsets(count, rowHeight), [count, rowHeight]);
  const [range, setRange] = useState({ first: 0, last: -1, start: 0, end: -1, slots: 1, isPartial: false });
  const isRecycling = !getKey;
  // When the rows change, as in a search, the visible ones are redrawn first, and the others a moment later.
  const isChanging = useDeferredValue(offsets) !== offsets && isRecycling;
  const lastContents = useRef(new Map<Key, ReactNode>());

  function getViewport() {
    const node = scroller.current!.getScrollerNode()!;
    return { node, top: node.scrollTop - list.current!.offsetTop, height: node.clientHeight };
  }

  function measure(mayDeferOverscan = true) {
    if (!list.current) return;
    const { top, height } = getViewport();
    const [first, last] = [findRowAt(offsets, top), findRowAt(offsets, top + height)];
    const [start, end] = [findRowAt(offsets, top - overscan), findRowAt(offsets, top + height + overscan)];
    setRange((old) => {
      if (old.isPartial && mayDeferOverscan && old.first === first && old.last === last) return old;
      // The overscan is drawn in a later task when most of the viewport is new (the first draw, a jump). Lists that
      // recycle rows always defer the overscan, so that a scroll draws only the rows that come into view.
      const kept = Math.min(old.end, last) - Math.max(old.start, first) + 1;
      const isDeferred = mayDeferOverscan && height > 0 && (isRecycling || kept < (last - first) / 2);
      const wanted = isDeferred ? { start: first, end: last } : { start, end };
      // Counts the overscan on both sides, even at the top, where there is none above. Otherwise a slot would be added
      // later, which redraws every row.
      const slots = Math.max(old.slots, end - start + 1, findRowAt(offsets, height + 2 * overscan) + 2);
      const drawn = isRecycling ? extendRange(old, wanted, slots) : wanted;
      const next = { first, last, ...drawn, slots, isPartial: drawn.start > start || drawn.end < end };
      return compareShallow(old, next) ? old : next;
    });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolling and resizing measure by themselves
  useLayoutEffect(() => {
    // Measuring forces a layout, which an empty list doesn't need.
    if (count > 0) measure();
  }, [offsets]);
  // Flushed at once, or else the next frame of a quick scroll could come first and have to draw the whole overscan.
  const drawOverscan = useEffectEvent(() => flushSync(() => measure(false)));
  useEffect(() => {
    if (!range.isPartial) return;
    const timer = setTimeout(drawOverscan);
    return () => clearTimeout(timer);
  }, [range]);
  const reportRange = useEffectEvent((first: number, last: number) => onRangeChange?.(first, last));
  useEffect(() => {
    if (range.last >= 0) reportRange(range.first, range.last);
  }, [range.first, range.last]);

  useImperativeHandle(ref, () => ({
    scrollToRow(index, align = "nearest") {
      const { node, top, height } = getViewport();
      const [rowTop = 0, rowBottom = 0] = [offsets[index], offsets[index + 1]];
      const covered = list.current!.querySelector<HTMLElement>(`.${styles.sticky} > *`)?.offsetHeight ?? 0;
      if (align === "start") node.scrollTop += rowTop - top;
      else if (rowTop < top + covered) node.scrollTop += rowTop - top - covered;
      else if (rowBottom > top + height) node.scrollTop += rowBottom - top - height;
      measure();
    },
    scrollToTop() {
      getViewport().node.scrollTop = 0;
      measure();
    },
  }));

  const rows: ReactNode[] = [];
  const contents = new Map<Key, ReactNode>();
  for (let index = range.start; index <= Math.min(range.end, count - 1); index++) {
    const top = offsets[index]!;
    const key = getKey ? getKey(index) : index % range.slots;
    const isInView = index >= range.first && index <= range.last;
    const content = (isChanging && !isInView && lastContents.current.get(key)) || renderRow(index);
    contents.set(key, content);
    rows.push(
      <div key={key} role="presentation" className={styles.row} style={{ top, height: offsets[index + 1]! - top }}>
        {content}
      </div>,
    );
  }
  useLayoutEffect(() => {
    lastContents.current = contents;
  });

  return (
    <Scroller
      {...rest}
      ref={scroller}
      style={{ position: "relative", ...rest.style }}
      onResize={() => measure()}
      onScroll={(event) => {
        // Drawn before the frame that shows the new position, so a jump never shows blank rows.
        flushSync(() => measure());
        onScroll?.(event);
      }}
    >
      {header}
      <div {...listProps} ref={list} className={styles.list} style={{ height: offsets[count] }}>
        {renderSticky && range.first < count && <div className={styles.sticky}>{renderSticky(range.first)}</div>}
        {rows}
      </div>
    </Scroller>
  );
}
