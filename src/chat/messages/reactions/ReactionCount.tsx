import { type CSSProperties, useState } from "react";
import styles from "./ReactionButton.module.css";

/** A larger count slides in from above and a smaller one from below, and the old one leaves on the other side. */
export function ReactionCount({ count }: { count: number }) {
  const [shown, setShown] = useState<{ count: number; previous?: number }>({ count });
  if (shown.count !== count) setShown({ count, previous: shown.count });
  const { previous } = shown;
  // Hidden from screen readers, because the button's label already contains the number.
  if (previous === undefined)
    return (
      <span aria-hidden className={styles.count}>
        {count}
      </span>
    );
  return (
    <span
      key={count}
      aria-hidden
      data-previous={previous}
      className={styles.count}
      style={{ "--from": count > previous ? "-20px" : "20px" } as CSSProperties}
    >
      <span className={styles.arriving}>{count}</span>
    </span>
  );
}
