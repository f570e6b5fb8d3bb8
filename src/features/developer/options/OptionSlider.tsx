/*
 * Binds a slider to one numeric developer option: it shows the stored value and writes each change
 * back to the store. While nothing is stored, it shows the default without writing it.
 */
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { Slider } from "@/uikit/inputs/Slider";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { updateDeveloperOption } from "./updateDeveloperOption";

interface OptionSliderProps {
  /**
   * Limited to options that hold a number, as the slider writes numbers to them.
   */
  name: "unreadGiftInventoryCountOverride" | "mockSlowmodeRemaining" | "mockLumenaryRemaining";
  title: string;
  description: string;
  defaultValue: number;
  /** From zero to the highest value. */
  markers: readonly number[];
  step: number;
  formatValue: (value: number) => string;
  /**
   * Without it, markers show the bare number.
   */
  formatMarker?: (value: number) => string;
}

export const OptionSlider = observer(function OptionSlider({
  name,
  title,
  description,
  defaultValue,
  markers,
  step,
  formatValue,
  formatMarker = String,
}: OptionSliderProps) {
  // `??` keeps a stored 0 at zero instead of jumping to the default. The last marker sets the
  // maximum, so markers must be in ascending order: [0, 50, 100] ends at 100.
  return (
    <SettingsTabSubsection title={title} description={description}>
      <Slider
        aria-label={title}
        value={DeveloperOptionsStore[name] ?? defaultValue}
        factoryDefaultValue={defaultValue}
        maxValue={markers.at(-1)}
        markers={markers}
        step={step}
        onMarkerRender={formatMarker}
        onValueRender={formatValue}
        onValueChange={(value) => updateDeveloperOption(name, value)}
      />
    </SettingsTabSubsection>
  );
});
