import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import { type CSSProperties, type FocusEventHandler, type KeyboardEvent, type ReactNode, useId, useState } from "react";
import { KeyboardModeStore } from "../focus/KeyboardModeStore";
import { getLatinKey } from "../keybinds/getLatinKey";
import { classes } from "../styles/classes";
import styles from "./Checkbox.module.css";
import { type CheckboxLinkShortcut, CheckboxLinkShortcuts } from "./CheckboxLinkShortcuts";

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
  /** Keys that open the label's links. They are shown, and work, only in keyboard mode while the box has the focus. */
  linkShortcuts?: readonly CheckboxLinkShortcut[];
  onFocus?: FocusEventHandler;
  onBlur?: FocusEventHandler;
  "aria-label"?: string;
  "aria-describedby"?: string;
  /** Draws only the box, for rows that have the checkbox role themselves. */
  "aria-hidden"?: boolean;
}

export const Checkbox = observer(function Checkbox({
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
  linkShortcuts,
  onFocus,
  onBlur,
  "aria-describedby": describedBy,
  "aria-hidden": isDecorative = false,
  ...rest
}: CheckboxProps) {
  const pixels = size === "small" ? 18 : size;
  const boxClass = classes(styles.input, checked && styles.checked);
  const Row = isDecorative ? "span" : "label";
  const [isFocused, setIsFocused] = useState(false);
  const shortcutsId = useId();
  const shortcuts = isFocused && KeyboardModeStore.keyboardModeEnabled ? (linkShortcuts ?? []) : [];

  function handleKeyDown(event: KeyboardEvent) {
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    const shortcut = shortcuts.find(({ key }) => key.toLowerCase() === getLatinKey(event).toLowerCase());
    if (!shortcut) return;
    event.preventDefault();
    event.stopPropagation();
    shortcut.action();
  }

  const row = (
    <Row
      aria-hidden={isDecorative || undefined}
      className={classes(
        styles.row,
        type === "round" && styles.round,
        inverted && styles.inverted,
        variant === "menu" && styles.menu,
        disabled && styles.disabled,
        (disabled || readOnly || isDecorative) && styles.fixed,
        className,
      )}
      style={{ "--size": `${pixels}px` } as CSSProperties}
    >
      <span className={styles.box}>
        {isDecorative ? (
          <span className={boxClass} />
        ) : (
          <input
            {...rest}
            type="checkbox"
            className={boxClass}
            checked={checked}
            disabled={disabled}
            aria-readonly={readOnly || undefined}
            aria-describedby={classes(describedBy, shortcuts.length > 0 && shortcutsId) || undefined}
            onFocus={(event) => {
              setIsFocused(true);
              onFocus?.(event);
            }}
            onBlur={(event) => {
              setIsFocused(false);
              onBlur?.(event);
            }}
            onKeyDown={handleKeyDown}
            onChange={(event) => !readOnly && onChange?.(event.target.checked)}
          />
        )}
        {checked && <CheckIcon size={Math.floor(pixels * 0.75)} weight="bold" className={styles.mark} />}
      </span>
      {children && <span>{children}</span>}
    </Row>
  );
  if (!linkShortcuts) return row;
  // The shortcuts lie outside of the label. Inside, they would become part of the checkbox's name for screen readers.
  return (
    <span className={styles.withShortcuts}>
      {row}
      {shortcuts.length > 0 && <CheckboxLinkShortcuts id={shortcutsId} shortcuts={shortcuts} />}
    </span>
  );
});
