import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./SheetParts.module.css";

/** The scrolling part of a sheet. */
export function SheetContent({ className, children }: { className?: string; children: ReactNode }) {
  return <div className={classes(styles.content, className)}>{children}</div>;
}
