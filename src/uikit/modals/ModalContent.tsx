import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./ModalParts.module.css";

interface ModalContentProps {
  padding?: "default" | "none";
  className?: string;
  children: ReactNode;
}

/** The scrolling part between header and footer. */
export function ModalContent({ padding = "default", className, children }: ModalContentProps) {
  return <div className={classes(styles.content, padding === "none" && styles.bare, className)}>{children}</div>;
}
