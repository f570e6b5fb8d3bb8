import { Trans } from "@lingui/react/macro";
import { classes } from "@/uikit/styles/classes";
import styles from "./UserTag.module.css";

interface UserTagProps {
  /** The platform itself speaks, not a bot. */
  system?: boolean;
  size?: "sm" | "lg";
  className?: string;
}

/** Stands after the names of those who are no persons. */
export function UserTag({ system = false, size = "sm", className }: UserTagProps) {
  return (
    <span className={classes(styles.tag, size === "lg" && styles.lg, className)}>
      {system ? <Trans>System</Trans> : <Trans>Bot</Trans>}
    </span>
  );
}
