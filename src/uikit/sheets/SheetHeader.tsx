import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./SheetParts.module.css";

interface SheetHeaderProps {
  leading?: ReactNode;
  trailing?: ReactNode;
  /** Stands under the row with the title. */
  after?: ReactNode;
  /** Keeps clear of the phone's notch. For sheets without a handle above the header. */
  safeAreaTop?: boolean;
  children?: ReactNode;
}

export function SheetHeader({ leading, trailing, after, safeAreaTop, children }: SheetHeaderProps) {
  return (
    <header className={classes(styles.header, safeAreaTop && styles.safeAreaTop)}>
      <div data-sheet-grip className={styles.row}>
        <div className={styles.slot}>{leading}</div>
        <div className={styles.center}>{children}</div>
        <div className={classes(styles.slot, styles.trailing)}>{trailing}</div>
      </div>
      {after}
    </header>
  );
}
