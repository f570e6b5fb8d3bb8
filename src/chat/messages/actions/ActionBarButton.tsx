import type { MouseEvent, ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageActionBar.module.css";

interface ActionBarButtonProps {
  label: string;
  /** Shown in the tooltip instead of the label. */
  tooltip?: ReactNode;
  danger?: boolean;
  isActive?: boolean;
  onClick: (event: MouseEvent) => void;
  onPointerEnter?: () => void;
  onPointerLeave?: () => void;
  children: ReactNode;
}

export function ActionBarButton({
  label,
  tooltip,
  danger,
  isActive,
  onClick,
  children,
  ...rest
}: ActionBarButtonProps) {
  return (
    <Tooltip text={tooltip ?? label}>
      <button
        {...rest}
        type="button"
        aria-label={label}
        className={classes(styles.button, danger && styles.danger, isActive && styles.active)}
        onClick={(event) => {
          // The message row that contains the bar handles clicks, too.
          event.stopPropagation();
          onClick(event);
        }}
      >
        {children}
      </button>
    </Tooltip>
  );
}
