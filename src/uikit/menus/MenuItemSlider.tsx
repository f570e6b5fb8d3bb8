import { useState } from "react";
import { Slider } from "../Slider";
import styles from "./Menu.module.css";

interface MenuItemSliderProps {
  label: string;
  value: number;
  onChange: (value: number) => void;
  minValue?: number;
  maxValue?: number;
  disabled?: boolean;
  /** The words for the value. */
  onFormat?: (value: number) => string;
}

/** A row that chooses a number. The menu stays open. */
export function MenuItemSlider({
  label,
  value,
  onChange,
  minValue,
  maxValue,
  disabled,
  onFormat = (current) => `${Math.round(current)}%`,
}: MenuItemSliderProps) {
  // What opened the menu may not draw it anew.
  const [shown, setShown] = useState(value);

  function handleChange(next: number) {
    setShown(next);
    onChange(next);
  }

  return (
    <div className={styles.sliderItem}>
      <span className={styles.sliderHead}>
        {label}
        <span>{onFormat(shown)}</span>
      </span>
      <Slider
        mini
        aria-label={label}
        value={shown}
        minValue={minValue}
        maxValue={maxValue}
        disabled={disabled}
        asValueChanges={handleChange}
        onValueChange={handleChange}
      />
    </div>
  );
}
