import type { ComponentProps } from "react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Masonry.module.css";

interface TileActionProps extends ComponentProps<"button"> {
  tooltip: string;
  /** Whether the action's tile is the one in the tab order. */
  isActive: boolean;
  danger?: boolean;
}

export function TileAction({ tooltip, isActive, danger, ...button }: TileActionProps) {
  return (
    <Tooltip text={tooltip}>
      <button
        {...button}
        type="button"
        tabIndex={isActive ? 0 : -1}
        className={classes(styles.action, danger && styles.danger)}
        onMouseDown={(event) => event.preventDefault()}
      />
    </Tooltip>
  );
}
