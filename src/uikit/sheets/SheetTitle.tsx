import type { ReactNode } from "react";
import styles from "./SheetParts.module.css";

export function SheetTitle({ children }: { children: ReactNode }) {
  return <h2 className={styles.title}>{children}</h2>;
}
