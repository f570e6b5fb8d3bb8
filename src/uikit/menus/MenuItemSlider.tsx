import type { KeyboardEvent } from "react";
import { LabelledSlider, type LabelledSliderProps } from "../inputs/LabelledSlider";
import { getReadingKey } from "../keybinds/getReadingKey";
import styles from "./Menu.module.css";

const KEY_STEP = 0.05;

/** A menu item with a slider, moved by pointer or with the left and right arrow keys. The menu stays open. */
export function MenuItemSlider(props: Omit<LabelledSliderProps, "isFocusable">) {
  const { value, onChange, minValue = 0, maxValue = 100, disabled } = props;

  function handleKeyDown(event: KeyboardEvent) {
    const direction = { ArrowRight: 1, ArrowLeft: -1 }[getReadingKey(event.key)];
    if (!direction || disabled) return;
    event.preventDefault();
    event.stopPropagation();
    const next = value + direction * KEY_STEP * (maxValue - minValue);
    onChange(Math.min(Math.max(minValue, next), maxValue));
  }

  return (
    <div
      role="menuitem"
      tabIndex={disabled ? -1 : 0}
      aria-disabled={disabled || undefined}
      data-focus-ring="off"
      className={styles.item}
      onKeyDown={handleKeyDown}
    >
      <div className={styles.label}>
        <LabelledSlider {...props} isFocusable={false} />
      </div>
    </div>
  );
}
