import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./SheetParts.module.css";

/** What scrolls in a sheet. */
export function SheetContent({ className, children }: { className?: string; children: ReactNode }) {
  return <div className={classes(styles.content, className)}>{children}</div>;
}
