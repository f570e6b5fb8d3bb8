import type { ReactNode } from "react";
import styles from "./Menu.module.css";

/** A group of items, separated from the next by a line. Hidden when empty. */
export function MenuGroup({ children }: { children: ReactNode }) {
  return <div className={styles.group}>{children}</div>;
}
