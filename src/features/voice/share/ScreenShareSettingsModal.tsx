import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { Switch } from "@/uikit/inputs/Switch";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { type ScreenShareResolution, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { PremiumCard } from "../PremiumCard";
import { useTurningOn } from "../useTurningOn";
import { type QualityOption, QualityOptions } from "./QualityOptions";
import styles from "./Share.module.css";

export const ScreenShareSettingsModal = observer(function ScreenShareSettingsModal() {
  const close = useCloseModal();
  const { hasPremium, quality } = VoiceSettingsStore;
  const [resolution, setResolution] = useState(quality.screenshareResolution);
  const [frameRate, setFrameRate] = useState(quality.videoFrameRate);
  const [audio, setAudio] = useState(false);
  const { isStarting, turnOn } = useTurningOn((isEnabled) =>
    MediaEngineFacade.setScreenShareEnabled(isEnabled, { resolution, frameRate, audio }),
  );
  const hasRoom = MediaEngineFacade.room !== null;
  useEffect(() => {
    if (!hasRoom) close();
  });

  const resolutions: QualityOption<ScreenShareResolution>[] = [
    { value: "low", name: t`480p` },
    { value: "medium", name: t`720p` },
    { value: "high", name: t`1080p`, isPremium: true },
    { value: "ultra", name: t`1440p`, isPremium: true },
    { value: "4k", name: t`4K`, isPremium: true },
  ];
  const frameRates = [15, 24, 30, 60].map((value) => ({ value, name: t`${value} fps`, isPremium: value > 30 }));

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Screen Share Settings`} />
      <ModalContent>
        <div className={styles.settings}>
          <QualityOptions
            title={t`Video Quality`}
            options={resolutions}
            value={resolution}
            hasPremium={hasPremium}
            onChange={setResolution}
          />
          <QualityOptions
            title={t`Frame Rate`}
            options={frameRates}
            value={frameRate}
            hasPremium={hasPremium}
            onChange={setFrameRate}
          />
          <Switch
            label={t`Share Audio`}
            description={t`Include audio from your screen in the share`}
            value={audio}
            onChange={setAudio}
          />
          {audio && <WarningAlert>{t`The shared audio is silent whenever your microphone is.`}</WarningAlert>}
          <PremiumCard
            title={t`Unlock HD Video with Orvanite`}
          >{t`Get High (1080p), Ultra (1440p), and 4K (2160p) resolutions, plus 60 fps for the smoothest experience.`}</PremiumCard>
        </div>
      </ModalContent>
      <ModalFooter>
        <Button variant="secondary" onClick={close}>{t`Cancel`}</Button>
        <Button submitting={isStarting} onClick={() => void turnOn()}>{t`Start Sharing`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
});
