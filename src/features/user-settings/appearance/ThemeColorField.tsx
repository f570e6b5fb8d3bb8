import { memo, useRef, useState } from "react";
import { colorIntToHex } from "@/core/util/ColorUtils";
import { parseColorInput } from "@/core/util/colorMath";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";

/** A change of the style sheet restyles the whole page, so a drag applies its colour only when it rests. */
const APPLY_AFTER_MS = 120;

const toColor = (text: string | undefined) => (text ? parseColorInput(text)?.num : undefined);

interface ThemeColorFieldProps {
  name: string;
  own?: string;
  measured?: string;
  onChange: (name: string, value: string | null) => void;
}

export const ThemeColorField = memo(function ThemeColorField({ name, own, measured, onChange }: ThemeColorFieldProps) {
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
      value={picked ?? toColor(own) ?? 0}
      defaultValue={toColor(measured)}
      onChange={(color) => {
        setPicked(color);
        clearTimeout(timer.current);
        timer.current = setTimeout(() => apply(color), APPLY_AFTER_MS);
      }}
      onReset={own === undefined ? undefined : () => apply()}
    />
  );
});
