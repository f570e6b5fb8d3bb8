import { type CSSProperties, useState } from "react";
import styles from "./ReactionButton.module.css";

/** A larger count slides in from above, a smaller one from below, while the old one leaves the other way. */
export function ReactionCount({ count }: { count: number }) {
  const [shown, setShown] = useState<{ count: number; previous?: number }>({ count });
  if (shown.count !== count) setShown({ count, previous: shown.count });
  const { previous } = shown;
  // The button's name tells the number already; in some languages as a word.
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
