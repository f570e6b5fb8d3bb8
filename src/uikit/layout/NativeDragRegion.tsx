import type { ComponentProps } from "react";
import { classes } from "../styles/classes";
import styles from "./NativeDragRegion.module.css";

interface NativeDragRegionProps extends ComponentProps<"div"> {
  as?: "div" | "header";
  disabled?: boolean;
}

/** An area by which the desktop shell's frameless window is dragged. Controls inside it stay clickable. */
export function NativeDragRegion({ as: Tag = "div", disabled = false, className, ...rest }: NativeDragRegionProps) {
  return <Tag {...rest} className={classes(className, !disabled && styles.nativeDragRegion)} />;
}
