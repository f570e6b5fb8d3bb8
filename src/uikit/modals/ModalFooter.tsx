import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./ModalParts.module.css";

export function ModalFooter({ className, children }: { className?: string; children: ReactNode }) {
  return <footer className={classes(styles.footer, className)}>{children}</footer>;
}
