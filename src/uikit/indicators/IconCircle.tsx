import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./IconCircle.module.css";

interface IconCircleProps {
  size: number;
  /** Draws the icon in the accent colour, for something that the user can accept. */
  isActive?: boolean;
  children?: ReactNode;
}

/** An icon in the place of an avatar. */
export function IconCircle({ size, isActive, children }: IconCircleProps) {
  return (
    <span
      aria-hidden
      className={classes(styles.circle, isActive && styles.active)}
      style={{ width: size, height: size }}
    >
      {children}
    </span>
  );
}
