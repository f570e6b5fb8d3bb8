import { Trans } from "@lingui/react/macro";
import { classes } from "@/uikit/styles/classes";
import styles from "./UserTag.module.css";

interface UserTagProps {
  /** Whether the user is the platform itself, not a bot. */
  system?: boolean;
  size?: "sm" | "lg";
  className?: string;
}

/** The label "Bot" or "System" after a name. */
export function UserTag({ system = false, size = "sm", className }: UserTagProps) {
  return (
    <span className={classes(styles.tag, size === "lg" && styles.lg, className)}>
      {system ? <Trans>System</Trans> : <Trans>Bot</Trans>}
    </span>
  );
}
