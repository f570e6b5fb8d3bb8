/*
 * Shows three colour pickers backed by local state, two that can be edited and one that is
 * disabled. Colours are plain numbers, and a choice goes through the setter and comes back as the
 * field's value.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

export const ColorSamples = observer(function ColorSamples() {
  // Shared by the first and the third picker, so a new primary colour also reaches the disabled
  // one.
  const [color, setColor] = useState(0x3b82f6);
  const [color2, setColor2] = useState(0xff5733);

  return (
    <SettingsTabSubsection
      title={t`Color Pickers`}
      description={t`Click to open the color picker and choose a new color.`}
    >
      <div className={styles.columns}>
        <ColorPickerField label={t`Primary Accent Color`} value={color} onChange={setColor} />
        <ColorPickerField label={t`Secondary Accent Color`} value={color2} onChange={setColor2} />
        <ColorPickerField label={t`Disabled Color`} value={color} onChange={setColor} disabled hideHelperText />
      </div>
    </SettingsTabSubsection>
  );
});
