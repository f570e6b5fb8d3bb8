import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatPercent } from "@/core/util/formatNumber";
import { Slider } from "@/uikit/inputs/Slider";
import { Switch } from "@/uikit/inputs/Switch";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { NewDeviceMonitoringStore } from "@/voice/devices/NewDeviceMonitoringStore";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { getDeviceChoices } from "../deviceChoices";
import { EntranceSoundSection } from "../sounds/EntranceSoundSection";
import { DeviceNotice } from "./DeviceNotice";
import { InputModeSection } from "./InputModeSection";
import { MicTestSection } from "./MicTestSection";
import styles from "./VoiceSettings.module.css";

const volumeSlider = (setting: "inputVolume" | "outputVolume", title: string) => (
  <SettingsTabSubsection title={title}>
    <Slider
      aria-label={title}
      value={VoiceSettingsStore[setting]}
      step={1}
      markers={[0, 25, 50, 75, 100]}
      factoryDefaultValue={100}
      onMarkerRender={formatPercent}
      onValueRender={formatPercent}
      onValueChange={(value) => updateVoiceSettings({ [setting]: value })}
    />
  </SettingsTabSubsection>
);

const bind = (setting: "echoCancellation" | "noiseSuppression" | "autoGainControl") => ({
  value: VoiceSettingsStore[setting],
  onChange: (isOn: boolean) => updateVoiceSettings({ [setting]: isOn }),
});

export const VoiceTab = observer(function VoiceTab() {
  return (
    <>
      <DeviceNotice kind="microphone" />
      <InputModeSection />
      <div className={styles.pair}>
        <Select label={t`Input Device`} isSearchable={false} {...getDeviceChoices("input")} />
        <Select label={t`Output Device`} isSearchable={false} {...getDeviceChoices("output")} />
      </div>
      <Switch
        label={t`Show new device alerts`}
        description={t`Get prompted when new audio devices are connected`}
        value={!NewDeviceMonitoringStore.suppressAlerts}
        onChange={(isOn) => NewDeviceMonitoringStore.setSuppressAlerts(!isOn)}
      />
      <div className={styles.pair}>
        {volumeSlider("inputVolume", t`Input Volume`)}
        {volumeSlider("outputVolume", t`Output Volume`)}
      </div>
      <SettingsTabSubsection
        title={t`Audio Processing`}
        description={t`These settings use browser-native audio processing to improve call quality. For best results, keep all options enabled.`}
      >
        <Switch
          label={t`Echo Cancellation`}
          description={t`Reduces echo and feedback from speakers`}
          {...bind("echoCancellation")}
        />
        <Switch
          label={t`Noise Suppression`}
          description={t`Filters out background noise like fans and keyboard typing`}
          {...bind("noiseSuppression")}
        />
        <Switch
          label={t`Auto Gain Control`}
          description={t`Automatically adjusts microphone volume for consistent levels`}
          {...bind("autoGainControl")}
        />
      </SettingsTabSubsection>
      <MicTestSection />
      <EntranceSoundSection />
    </>
  );
});
