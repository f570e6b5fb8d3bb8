import { classes } from "../styles/classes";
import styles from "./NativeTrafficLightsBackdrop.module.css";

interface NativeTrafficLightsBackdropProps {
  /** The signed-out pages have another background. */
  variant?: "app" | "auth";
  className?: string;
}

/** Lies behind the window buttons that macOS draws over the page. Elsewhere it has no size. */
export function NativeTrafficLightsBackdrop({ variant = "app", className }: NativeTrafficLightsBackdropProps) {
  return <div aria-hidden="true" className={classes(styles.strip, styles[variant], className)} />;
}
