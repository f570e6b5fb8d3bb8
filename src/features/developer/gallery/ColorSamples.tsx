import { useState } from "react";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

export function ColorSamples() {
  const [color, setColor] = useState(0x3b82f6);
  const [color2, setColor2] = useState(0xff5733);

  return (
    <SettingsTabSubsection title="Color Pickers" description="Click to open the color picker and choose a new color.">
      <div className={styles.columns}>
        <ColorPickerField label="Primary Accent Color" value={color} onChange={setColor} />
        <ColorPickerField label="Secondary Accent Color" value={color2} onChange={setColor2} />
        <ColorPickerField label="Disabled Color" value={color} onChange={setColor} disabled hideHelperText />
      </div>
    </SettingsTabSubsection>
  );
}
