import type { ReactNode } from "react";
import styles from "./ListPopout.module.css";

/** The frame of a popout with a header above a scrolling list. Its size doesn't change while the list loads. */
export function ListPopout({ header, children }: { header: ReactNode; children: ReactNode }) {
  return (
    <div className={styles.popout}>
      <div className={styles.header}>{header}</div>
      {children}
    </div>
  );
}
