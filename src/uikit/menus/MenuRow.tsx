import type { ComponentProps, ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./Menu.module.css";

export interface MenuRowProps {
  icon?: ReactNode;
  /** A second line under the label. */
  hint?: ReactNode;
  danger?: boolean;
  disabled?: boolean;
  /** Disables the item, and says why in place of the hint. */
  disabledReason?: string | false | null;
  /** Stands at the end of the row. */
  trailing?: ReactNode;
  className?: string;
}

interface Props extends MenuRowProps, Omit<ComponentProps<"button">, "className" | "disabled"> {
  /** Stands between the label and the icon. */
  detail?: ReactNode;
}

/** The base of every menu item. */
export function MenuRow({
  icon,
  hint,
  danger,
  disabledReason,
  disabled: isDisabled,
  detail,
  trailing,
  className,
  onClick,
  children,
  ...rest
}: Props) {
  const disabled = isDisabled || Boolean(disabledReason);
  const secondLine = disabledReason || hint;
  return (
    <button
      type="button"
      role="menuitem"
      {...rest}
      tabIndex={disabled ? -1 : 0}
      aria-disabled={disabled || undefined}
      data-focus-ring="off"
      className={classes(styles.item, danger && styles.danger, className)}
      onClick={disabled ? undefined : onClick}
      // Focuses the hovered row, so that keyboard navigation continues from there.
      onPointerMove={(event) => {
        if (!disabled && event.pointerType !== "touch" && document.activeElement !== event.currentTarget)
          event.currentTarget.focus({ preventScroll: true });
      }}
    >
      <span className={styles.label}>
        {children}
        {secondLine && <span className={styles.hint}>{secondLine}</span>}
      </span>
      {detail}
      {icon && <span className={styles.icon}>{icon}</span>}
      {trailing}
    </button>
  );
}
