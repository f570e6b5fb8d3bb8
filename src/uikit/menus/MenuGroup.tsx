import type { ReactNode } from "react";
import styles from "./Menu.module.css";

/** Items that belong together. A line parts it from the next group; without any item it isn't there. */
export function MenuGroup({ children }: { children: ReactNode }) {
  return <div className={styles.group}>{children}</div>;
}
