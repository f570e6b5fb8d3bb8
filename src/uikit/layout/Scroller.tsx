import {
  type ComponentProps,
  type CSSProperties,
  type Ref,
  type UIEvent,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from "react";
import { classes } from "../styles/classes";
import styles from "./Scroller.module.css";
import { type Orientation, ScrollerHandle } from "./ScrollerHandle";

const VISIBLE_AFTER_SCROLL = 1000;

interface ScrollerProps extends Omit<ComponentProps<"div">, "ref" | "onResize"> {
  ref?: Ref<ScrollerHandle>;
  orientation?: Orientation;
  overflow?: CSSProperties["overflow"];
  /** Shows the bar only under the pointer and for a second after scrolling. */
  fade?: boolean;
  scrollbar?: "thin" | "regular";
  hideThumbWhenWindowBlurred?: boolean;
  /** Keeps room for the bar, so that nothing moves when it appears. */
  reserveScrollbarTrack?: boolean;
  /** Called when the viewport or the content is resized. */
  onResize?: (entry: ResizeObserverEntry, what: "container" | "content") => void;
}

/** A scroll container. Its `ref` is a `ScrollerHandle`. */
export function Scroller({
  ref,
  orientation = "vertical",
  overflow = "auto",
  fade = true,
  scrollbar = "thin",
  hideThumbWhenWindowBlurred = false,
  reserveScrollbarTrack = true,
  onResize,
  onScroll,
  className,
  style,
  children,
  ...rest
}: ScrollerProps) {
  const [handle] = useState(() => new ScrollerHandle(orientation));
  useImperativeHandle(ref, () => handle, [handle]);
  const content = useRef<HTMLDivElement>(null);
  const fadeTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const reportResize = useEffectEvent((entries: ResizeObserverEntry[]) => {
    for (const entry of entries) onResize?.(entry, entry.target === content.current ? "content" : "container");
  });
  const isObserved = onResize !== undefined;

  useEffect(() => {
    if (!isObserved) return;
    const observer = new ResizeObserver((entries) => reportResize(entries));
    observer.observe(handle.getScrollerNode()!);
    observer.observe(content.current!);
    return () => observer.disconnect();
  }, [isObserved, handle]);
  useEffect(() => () => clearTimeout(fadeTimer.current), []);

  function handleScroll(event: UIEvent<HTMLDivElement>) {
    if (event.target === event.currentTarget) {
      const { dataset } = event.currentTarget;
      dataset.scrolling = "";
      clearTimeout(fadeTimer.current);
      fadeTimer.current = setTimeout(() => delete dataset.scrolling, VISIBLE_AFTER_SCROLL);
    }
    onScroll?.(event);
  }

  return (
    <div
      data-focus-ring="off"
      {...rest}
      ref={handle.setNode}
      className={classes(
        styles.scroller,
        styles[orientation],
        styles[scrollbar],
        fade && styles.fade,
        hideThumbWhenWindowBlurred && styles.hiddenWhenBlurred,
        reserveScrollbarTrack && styles.reserved,
        className,
      )}
      style={{ ...style, [orientation === "vertical" ? "overflowY" : "overflowX"]: overflow }}
      onScroll={fade ? handleScroll : onScroll}
    >
      <div ref={content} className={styles.content}>
        {children}
      </div>
    </div>
  );
}
