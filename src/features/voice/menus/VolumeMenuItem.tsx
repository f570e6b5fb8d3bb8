import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MenuItemSlider } from "@/uikit/menus/MenuItemSlider";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";

export const VolumeMenuItem = observer(function VolumeMenuItem({ kind }: { kind: "input" | "output" }) {
  const setting = `${kind}Volume` as const;
  return (
    <MenuItemSlider
      label={kind === "input" ? t`Input Volume` : t`Output Volume`}
      value={VoiceSettingsStore[setting]}
      onChange={(value) => updateVoiceSettings({ [setting]: Math.round(value) })}
    />
  );
});
