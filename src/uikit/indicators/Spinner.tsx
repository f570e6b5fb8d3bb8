import { Trans } from "@lingui/react/macro";
import type { CSSProperties } from "react";
import { VisuallyHidden } from "../layout/VisuallyHidden";
import { classes } from "../styles/classes";
import styles from "./Spinner.module.css";

const DOT_SIZES = { small: "6px", medium: "8px", large: "10px" };

interface SpinnerProps {
  size?: keyof typeof DOT_SIZES;
  /** The label for screen readers. */
  label?: string;
  className?: string;
}

export function Spinner({ size = "medium", label, className }: SpinnerProps) {
  return (
    <span className={classes(styles.spinner, className)} style={{ "--dot": DOT_SIZES[size] } as CSSProperties}>
      <span className={styles.dot} />
      <span className={styles.dot} />
      <span className={styles.dot} />
      <VisuallyHidden>{label ?? <Trans>Loading...</Trans>}</VisuallyHidden>
    </span>
  );
}
