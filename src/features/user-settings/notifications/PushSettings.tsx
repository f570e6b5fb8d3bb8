import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { clamp } from "@/core/util/clamp";
import { saveSettings } from "@/stores/users/saveSettings";
import { Slider } from "@/uikit/inputs/Slider";
import { SettingsSection } from "@/uikit/settings/SettingsSection";

const MINUTES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

export const PushSettings = observer(function PushSettings() {
  const title = t`Push Notification Inactive Timeout`;
  // The slider's marker that is nearest to the stored timeout. Halfway between two markers, the lower one counts.
  const minutes = clamp(Math.ceil(UserSettingsStore.afkTimeout / 60 - 0.5), 1, 10);
  return (
    <SettingsSection
      id="push"
      title={title}
      description={t`Nembra avoids sending push notifications to your mobile devices when you are at your computer. Use this setting to control how long you need to be inactive on desktop for before you receive push notifications, ranging from 1 minute to 10 minutes.`}
    >
      <Slider
        aria-label={title}
        value={minutes}
        markers={MINUTES}
        stickToMarkers
        factoryDefaultValue={10}
        onValueChange={(value) => saveSettings({ afkTimeout: value * 60 })}
      />
    </SettingsSection>
  );
});
