import { formatPercent } from "@/core/util/formatNumber";
import styles from "./LabelledSlider.module.css";
import { Slider } from "./Slider";

export interface LabelledSliderProps {
  label: string;
  value: number;
  onChange: (value: number) => void;
  minValue?: number;
  maxValue?: number;
  disabled?: boolean;
  onFormat?: (value: number) => string;
  /** False when the surrounding row handles the keys. */
  isFocusable?: boolean;
}

/** A small slider under its name and value, for menus. */
export function LabelledSlider({
  label,
  value,
  onChange,
  onFormat = formatPercent,
  isFocusable = true,
  ...slider
}: LabelledSliderProps) {
  return (
    <div>
      <span className={styles.head}>
        {label}
        <span className={styles.value}>{onFormat(value)}</span>
      </span>
      <div aria-hidden={!isFocusable}>
        <Slider
          {...slider}
          mini
          isFocusable={isFocusable}
          aria-label={label}
          value={value}
          asValueChanges={onChange}
          onValueChange={onChange}
        />
      </div>
    </div>
  );
}
