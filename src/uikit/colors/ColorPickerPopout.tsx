import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type CSSProperties, type KeyboardEvent, type PointerEvent, useState } from "react";
import { DEFAULT_ACCENT_COLOR } from "@/core/api/constants";
import { colorToHex } from "@/core/util/ColorUtils";
import { colorToHsb, type HsbColor, hsbToColor } from "@/core/util/colorMath";
import { Button } from "../buttons/Button";
import styles from "./ColorPickerPopout.module.css";

const START_COLOR = Number.parseInt(DEFAULT_ACCENT_COLOR.slice(1), 16);
const LARGE_STEP = 10;

const KEY_STEPS: Readonly<Record<string, ["saturation" | "brightness", number]>> = {
  ArrowLeft: ["saturation", -1],
  ArrowRight: ["saturation", 1],
  Home: ["saturation", -100],
  End: ["saturation", 100],
  ArrowDown: ["brightness", -1],
  ArrowUp: ["brightness", 1],
  PageDown: ["brightness", -LARGE_STEP],
  PageUp: ["brightness", LARGE_STEP],
};

const clampPercent = (percent: number) => Math.min(100, Math.max(0, percent));

interface ColorPickerPopoutProps {
  /** The initial colour. */
  color?: number;
  onChange: (color: number) => void;
  /** Absent while there is nothing to reset. */
  onReset?: () => void;
}

/** A colour picker: an area with saturation across and brightness upwards, and a slider for the hue below it. */
export const ColorPickerPopout = observer(function ColorPickerPopout({
  color = START_COLOR,
  onChange,
  onReset,
}: ColorPickerPopoutProps) {
  // Kept as state, not computed from the new colour: grey has no hue and black no saturation, so the thumbs would jump.
  const [hsb, setHsb] = useState(() => colorToHsb(color));
  const [saturation, brightness] = [Math.round(hsb.saturation), Math.round(hsb.brightness)];

  function change(part: Partial<HsbColor>) {
    const next = { ...hsb, ...part };
    setHsb(next);
    onChange(hsbToColor(next));
  }

  function pick({ currentTarget, clientX, clientY }: PointerEvent) {
    const { left, bottom, width, height } = currentTarget.getBoundingClientRect();
    change({
      saturation: clampPercent(((clientX - left) / width) * 100),
      brightness: clampPercent(((bottom - clientY) / height) * 100),
    });
  }

  function handlePointerDown(event: PointerEvent) {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    pick(event);
  }

  function handleKeyDown(event: KeyboardEvent) {
    const [part, step = 0] = KEY_STEPS[event.key] ?? [];
    if (!part) return;
    event.preventDefault();
    change({ [part]: clampPercent(hsb[part] + step * (event.shiftKey ? LARGE_STEP : 1)) });
  }

  const look = {
    "--hue": `hsl(${hsb.hue} 100% 50%)`,
    "--picked": colorToHex(hsbToColor(hsb)),
    "--saturation": `${hsb.saturation}%`,
    "--brightness": `${hsb.brightness}%`,
  } as CSSProperties;

  return (
    // Not mirrored in right-to-left layouts.
    <div className={styles.picker} style={look} dir="ltr">
      <div
        role="slider"
        tabIndex={0}
        className={styles.area}
        aria-label={t`Saturation and brightness`}
        aria-valuenow={saturation}
        aria-valuetext={t`Saturation ${saturation}%, brightness ${brightness}%`}
        onPointerDown={handlePointerDown}
        onPointerMove={(event) => event.currentTarget.hasPointerCapture(event.pointerId) && pick(event)}
        onKeyDown={handleKeyDown}
      >
        <span className={styles.thumb} />
      </div>
      <input
        type="range"
        className={styles.hue}
        aria-label={t`Hue`}
        max={360}
        value={Math.round(hsb.hue)}
        onChange={({ target }) => change({ hue: target.valueAsNumber })}
      />
      <Button small variant="secondary" disabled={!onReset} onClick={onReset}>
        {t`Reset`}
      </Button>
    </div>
  );
});
