/*
 * Draws a small button that shows only an icon, so `text` serves both as its tooltip and as its
 * name for screen readers.
 */
import type { Icon } from "@phosphor-icons/react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ExpressionSettings.module.css";

interface ItemButtonProps {
  text: string;
  icon: Icon;
  danger?: boolean;
  onClick: () => void;
}

export function ItemButton({ text, icon: Icon, danger, onClick }: ItemButtonProps) {
  // `icon` is renamed to `Icon` above because JSX treats lowercase tags as HTML elements.
  return (
    <Tooltip text={text}>
      <button
        type="button"
        aria-label={text}
        className={classes(styles.button, danger && styles.danger)}
        onClick={onClick}
      >
        <Icon size={16} weight="bold" />
      </button>
    </Tooltip>
  );
}
