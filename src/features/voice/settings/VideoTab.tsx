import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import { openCameraPreview } from "@/open/voice";
import { Button } from "@/uikit/buttons/Button";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Slider } from "@/uikit/inputs/Slider";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { classes } from "@/uikit/styles/classes";
import { requestPermissionFor } from "@/voice/devices/capture";
import { MediaPermissionStore } from "@/voice/devices/MediaPermissionStore";
import {
  type CameraResolution,
  type ScreenShareResolution,
  updateVoiceSettings,
  VoiceSettingsStore,
} from "@/voice/settings/VoiceSettingsStore";
import { getDeviceChoices } from "../deviceChoices";
import { PremiumCard } from "../PremiumCard";
import { DeviceNotice } from "./DeviceNotice";
import styles from "./VoiceSettings.module.css";

const fps = (value: number) => `${Math.round(value)}fps`;

async function testCamera(): Promise<void> {
  if (MediaPermissionStore.isGranted("camera") || (await requestPermissionFor("camera")))
    await openCameraPreview({ showEnableCameraButton: false });
}

export const VideoTab = observer(function VideoTab() {
  const { hasPremium, quality } = VoiceSettingsStore;
  const free = [
    { value: "low", name: t`Low (480p)`, desc: t`Best for slower connections` },
    { value: "medium", name: t`Medium (720p)`, desc: t`Balanced quality and bandwidth` },
  ] as const;
  const premium = <Value,>(value: Value, name: string, desc: string) => ({
    value,
    name,
    desc: hasPremium ? desc : t`Requires Orvanite`,
    disabled: !hasPremium,
  });

  return (
    <>
      <DeviceNotice kind="camera" />
      <Select label={t`Camera`} isSearchable={false} {...getDeviceChoices("video")} />
      <div>
        <Button small fitContent onClick={() => void testCamera()}>{t`Start Camera Test & Configure Effects`}</Button>
      </div>
      <SettingsTabSubsection title={t`Camera Quality`} description={t`Maximum quality for camera is 1080p`}>
        <RadioGroup<CameraResolution>
          aria-label={t`Camera Quality`}
          value={quality.cameraResolution}
          onChange={(value) => updateVoiceSettings({ cameraResolution: value })}
          options={[...free, premium("high" as const, t`High (1080p)`, t`Best quality for camera`)]}
        />
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Screen Sharing Quality`}>
        <RadioGroup<ScreenShareResolution>
          aria-label={t`Screen Sharing Quality`}
          value={quality.screenshareResolution}
          onChange={(value) => updateVoiceSettings({ screenshareResolution: value })}
          options={[
            ...free,
            premium("high" as const, t`High (1080p)`, t`Best quality for most users`),
            premium("ultra" as const, t`Ultra (1440p)`, t`High quality, requires fast connection`),
            premium("4k" as const, t`4K (2160p)`, t`Maximum quality, requires very fast connection`),
          ]}
        />
      </SettingsTabSubsection>
      <PremiumCard
        title={t`Unlock HD Screen Sharing with Orvanite`}
      >{t`Get crystal clear screen sharing with High (1080p), Ultra (1440p), and 4K (2160p) resolutions, plus unlock frame rates up to 60 fps for the smoothest experience.`}</PremiumCard>
      <SettingsTabSubsection title={t`Frame Rate`} description={t`Applies to both camera and screen sharing`}>
        <Slider
          aria-label={t`Frame Rate`}
          value={quality.videoFrameRate}
          minValue={15}
          maxValue={hasPremium ? 60 : 30}
          markers={hasPremium ? [15, 24, 30, 60] : [15, 24, 30]}
          stickToMarkers
          factoryDefaultValue={30}
          onMarkerRender={fps}
          onValueRender={fps}
          onValueChange={(value) => updateVoiceSettings({ videoFrameRate: value })}
        />
        {!hasPremium && (
          <p className={classes(styles.row, styles.hint)}>
            <CrownIcon size={16} weight="fill" />
            {t`Frame rates above 30 fps require Orvanite`}
          </p>
        )}
      </SettingsTabSubsection>
    </>
  );
});
