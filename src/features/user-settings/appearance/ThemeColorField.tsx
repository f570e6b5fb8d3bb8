import { memo, useRef, useState } from "react";
import { colorIntToHex } from "@/core/util/ColorUtils";
import { parseColorInput } from "@/core/util/colorMath";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";

/** Each change restyles the whole page, so a colour is only applied after a pause in dragging. */
const APPLY_AFTER_MS = 120;

const toColor = (text: string | undefined) => (text ? parseColorInput(text)?.num : undefined);

interface ThemeColorFieldProps {
  name: string;
  customValue?: string;
  measured?: string;
  onChange: (name: string, value: string | null) => void;
}

export const ThemeColorField = memo(function ThemeColorField({
  name,
  customValue,
  measured,
  onChange,
}: ThemeColorFieldProps) {
  const [picked, setPicked] = useState<number>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  function apply(color?: number) {
    clearTimeout(timer.current);
    onChange(name, color === undefined ? null : colorIntToHex(color));
    setPicked(undefined);
  }

  return (
    <ColorPickerField
      label={name.slice(2).replaceAll("-", " ")}
      hideHelperText
      value={picked ?? toColor(customValue) ?? 0}
      defaultValue={toColor(measured)}
      onChange={(color) => {
        setPicked(color);
        clearTimeout(timer.current);
        timer.current = setTimeout(() => apply(color), APPLY_AFTER_MS);
      }}
      onReset={customValue === undefined ? undefined : () => apply()}
    />
  );
});
