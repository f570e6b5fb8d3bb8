import type { CSSProperties, ReactNode } from "react";
import styles from "./NagbarSlot.module.css";

/** Holds the room for notice bars while their chunk loads, so that the page doesn't jump. */
export function NagbarSlot({ count, children }: { count: number; children: ReactNode }) {
  if (count === 0) return null;
  return (
    <div className={styles.slot} style={{ "--count": count } as CSSProperties}>
      {children}
    </div>
  );
}
