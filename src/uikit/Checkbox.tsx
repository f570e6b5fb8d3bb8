import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import type { CSSProperties, FocusEventHandler, ReactNode } from "react";
import styles from "./Checkbox.module.css";
import { classes } from "./classes";

interface CheckboxProps {
  checked?: boolean;
  onChange?: (isChecked: boolean) => void;
  disabled?: boolean;
  /** Looks as usual, but can't be changed. */
  readOnly?: boolean;
  type?: "box" | "round";
  /** For coloured surfaces. */
  inverted?: boolean;
  variant?: "default" | "menu";
  /** In pixels; "small" is 18. */
  size?: number | "small";
  className?: string;
  /** The label. Links in it are followed and don't change the value. */
  children?: ReactNode;
  onFocus?: FocusEventHandler;
  onBlur?: FocusEventHandler;
  "aria-label"?: string;
  "aria-describedby"?: string;
  /** Draws the picture alone, for rows that are checkboxes themselves. */
  "aria-hidden"?: boolean;
}

export function Checkbox({
  checked = false,
  onChange,
  disabled = false,
  readOnly = false,
  type = "box",
  inverted = false,
  variant = "default",
  size = 24,
  className,
  children,
  "aria-hidden": isPicture = false,
  ...rest
}: CheckboxProps) {
  const pixels = size === "small" ? 18 : size;
  const boxClass = classes(styles.input, checked && styles.checked);
  const Row = isPicture ? "span" : "label";

  return (
    <Row
      aria-hidden={isPicture || undefined}
      className={classes(
        styles.row,
        type === "round" && styles.round,
        inverted && styles.inverted,
        variant === "menu" && styles.menu,
        disabled && styles.disabled,
        (disabled || readOnly || isPicture) && styles.fixed,
        className,
      )}
      style={{ "--size": `${pixels}px` } as CSSProperties}
    >
      <span className={styles.box}>
        {isPicture ? (
          <span className={boxClass} />
        ) : (
          <input
            {...rest}
            type="checkbox"
            className={boxClass}
            checked={checked}
            disabled={disabled}
            aria-readonly={readOnly || undefined}
            onChange={(event) => !readOnly && onChange?.(event.target.checked)}
          />
        )}
        {checked && <CheckIcon size={Math.floor(pixels * 0.75)} weight="bold" className={styles.mark} />}
      </span>
      {children && <span>{children}</span>}
    </Row>
  );
}
