import { type ReactNode, useEffect, useRef, useState } from "react";
import type { SelectOption, SelectValue } from "./options";
import styles from "./Select.module.css";

const STEP = 100;

interface GrowingOptionsProps<Value extends SelectValue> {
  options: readonly SelectOption<Value>[];
  /** The option at this index is always drawn. */
  activeIndex?: number;
  children: (option: SelectOption<Value>, index: number) => ReactNode;
}

/** Draws the first options, and more as the user scrolls: drawing thousands with pictures would take seconds. */
export function GrowingOptions<Value extends SelectValue>({
  options,
  activeIndex = 0,
  children,
}: GrowingOptionsProps<Value>) {
  const end = useRef<HTMLDivElement>(null);
  const [count, setCount] = useState(STEP);
  const drawn = Math.max(count, activeIndex + 1);
  const hasMore = options.length > drawn;
  useEffect(() => {
    if (!hasMore) return;
    const observer = new IntersectionObserver((entries) => {
      if (entries.at(-1)!.isIntersecting) setCount(drawn + STEP);
    });
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [hasMore, drawn]);

  return (
    <>
      {options.slice(0, drawn).map(children)}
      {hasMore && <div ref={end} aria-hidden="true" className={styles.nearEnd} />}
    </>
  );
}
