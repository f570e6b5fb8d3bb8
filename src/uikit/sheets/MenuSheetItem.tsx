import type { ReactNode } from "react";
import { usePressable } from "../buttons/usePressable";
import { Checkbox } from "../inputs/Checkbox";
import { LabelledSlider } from "../inputs/LabelledSlider";
import { classes } from "../styles/classes";
import styles from "./MenuBottomSheet.module.css";

interface Action {
  label: string;
  icon?: ReactNode;
  onClick: () => void;
  danger?: boolean;
  disabled?: boolean;
}

interface Choice {
  label: string;
  icon?: ReactNode;
  checked: boolean;
  onChange: (isChecked: boolean) => void;
  disabled?: boolean;
}

interface Option {
  label: string;
  subtext?: string;
  selected: boolean;
  onSelect: () => void;
  disabled?: boolean;
}

interface Range {
  label: string;
  value: number;
  minValue: number;
  maxValue: number;
  onChange: (value: number) => void;
  onFormat: (value: number) => string;
}

/** An action, a box to tick, one of several options, or a number. */
export type MenuSheetEntry = Action | Choice | Option | Range;

export function MenuSheetItem({ item }: { item: MenuSheetEntry }) {
  const isDisabled = "disabled" in item && item.disabled;
  const { isPressed, onPointerDown } = usePressable({ disabled: isDisabled });
  const row = {
    type: "button" as const,
    disabled: isDisabled,
    onPointerDown,
    className: classes(styles.item, "danger" in item && item.danger && styles.danger, isPressed && styles.pressed),
  };

  if ("checked" in item) {
    return (
      // biome-ignore lint/a11y/useSemanticElements: the whole row is the box
      <button {...row} role="checkbox" aria-checked={item.checked} onClick={() => item.onChange(!item.checked)}>
        {item.icon && <span className={styles.icon}>{item.icon}</span>}
        <span className={styles.label}>{item.label}</span>
        <Checkbox aria-hidden checked={item.checked} />
      </button>
    );
  }
  if ("selected" in item) {
    return (
      // biome-ignore lint/a11y/useSemanticElements: the whole row is the option
      <button {...row} role="radio" aria-checked={item.selected} onClick={item.onSelect}>
        <span className={classes(styles.radio, item.selected && styles.selected)} />
        <span className={styles.label}>
          {item.label}
          {item.subtext && <span className={styles.subtext}>{item.subtext}</span>}
        </span>
      </button>
    );
  }
  if ("onClick" in item) {
    return (
      <button {...row} onClick={item.onClick}>
        <span className={styles.icon}>{item.icon}</span>
        <span className={styles.label}>{item.label}</span>
      </button>
    );
  }
  return (
    <div className={styles.slider}>
      <LabelledSlider {...item} />
    </div>
  );
}
