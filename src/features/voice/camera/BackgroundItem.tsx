/*
 * Draws one tile of the background gallery. The actions are placed beside the button, because
 * buttons can't be nested. The remaining props are spread last, so they can override the button's
 * defaults.
 */
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import type { ComponentProps, ReactNode } from "react";
import styles from "./Camera.module.css";

interface BackgroundItemProps extends ComponentProps<"button"> {
  /**
   * Left out for tiles that only start an action, such as uploading, so they get no
   * `aria-pressed`.
   */
  isSelected?: boolean;
  actions?: ReactNode;
}

export function BackgroundItem({ isSelected, actions, children, ...button }: BackgroundItemProps) {
  return (
    <div className={styles.item}>
      <button type="button" className={styles.tile} aria-pressed={isSelected} {...button}>
        {children}
        {isSelected && <CheckIcon size={20} weight="bold" className={styles.check} />}
      </button>
      {actions && <div className={styles.actions}>{actions}</div>}
    </div>
  );
}
