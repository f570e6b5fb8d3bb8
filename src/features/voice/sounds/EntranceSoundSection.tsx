import { t } from "@lingui/core/macro";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { UploadSimpleIcon } from "@phosphor-icons/react/dist/csr/UploadSimple";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { formatTenths } from "@/core/util/formatNumber";
import { Button } from "@/uikit/buttons/Button";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { CustomSoundsDB } from "@/voice/sounds/CustomSoundsDB";
import { confirmRemoveFile } from "../confirmRemoveFile";
import { IconAction } from "../IconAction";
import { PremiumCard } from "../PremiumCard";
import { useObjectUrl } from "../useObjectUrl";
import styles from "./Sounds.module.css";
import { chooseSoundFile, useStoredSounds } from "./soundFiles";

const MAX_SECONDS = 5.2;

export const EntranceSoundSection = observer(function EntranceSoundSection() {
  const [sound, change] = useStoredSounds(CustomSoundsDB.getEntranceSound);
  const [isPreviewing, setIsPreviewing] = useState(false);
  const url = useObjectUrl(sound?.blob);
  const endPreview = () => setIsPreviewing(false);

  async function upload() {
    const { file, duration = 0 } = (await chooseSoundFile()) ?? {};
    if (!file) return;
    if (duration > MAX_SECONDS) ToastStore.error(t`Audio duration must be 5.2 seconds or less`);
    else
      await change(
        CustomSoundsDB.saveEntranceSound(file, duration),
        t`Entrance sound uploaded successfully`,
        t`Failed to upload entrance sound`,
      );
  }
  function remove() {
    endPreview();
    confirmRemoveFile(t`Remove entrance sound`, () =>
      change(CustomSoundsDB.deleteEntranceSound(), t`Entrance sound removed`, t`Failed to remove entrance sound`),
    );
  }

  if (!VoiceSettingsStore.hasPremium) {
    return (
      <SettingsTabSubsection title={t`Entrance Sound`}>
        <PremiumCard
          title={t`Custom Entrance Sounds with Orvanite`}
        >{t`Upload a custom sound that plays automatically when you join a voice channel. Maximum duration: 5.2 seconds. Supported formats: MP3, WAV, OGG, M4A, AAC, FLAC, Opus, WebM (max 2MB).`}</PremiumCard>
      </SettingsTabSubsection>
    );
  }
  return (
    <SettingsTabSubsection
      title={t`Entrance Sound`}
      description={t`Upload a custom sound that plays when you join a voice channel (max 5.2 seconds, 2MB). Supported formats: MP3, WAV, OGG, M4A, AAC, FLAC, Opus, WebM.`}
    >
      {sound && (
        <div className={styles.row}>
          <IconAction
            icon={<SpeakerHighIcon size={16} weight="fill" />}
            name={t`Preview sound`}
            disabled={isPreviewing}
            onClick={() => setIsPreviewing(true)}
          />
          <bdi className={styles.fileName}>{sound.fileName}</bdi>
          <span className={styles.hint}>{formatTenths(sound.duration)}s</span>
          <IconAction icon={<TrashIcon size={16} weight="fill" />} name={t`Remove entrance sound`} onClick={remove} />
          {/* biome-ignore lint/a11y/useMediaCaption: the user's own clip */}
          {isPreviewing && <audio src={url} autoPlay onEnded={endPreview} onError={endPreview} />}
        </div>
      )}
      <div>
        <Button small fitContent leftIcon={<UploadSimpleIcon size={16} weight="bold" />} onClick={() => void upload()}>
          {sound ? t`Replace Entrance Sound` : t`Upload Entrance Sound`}
        </Button>
      </div>
    </SettingsTabSubsection>
  );
});
