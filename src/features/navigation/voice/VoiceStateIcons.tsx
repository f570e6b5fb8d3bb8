import { useLingui } from "@lingui/react/macro";
import type { Icon } from "@phosphor-icons/react";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { VoiceFlags } from "./getVoiceFlags";
import styles from "./VoiceParticipants.module.css";

// @icon-weights fill

const icon = (Icon: Icon, text: string, isImposed = false) => (
  <Tooltip text={text}>
    <span role="img" aria-label={text} className={isImposed ? styles.imposed : undefined}>
      <Icon size={16} weight="fill" />
    </span>
  </Tooltip>
);

export function VoiceStateIcons(flags: VoiceFlags) {
  const { t } = useLingui();
  const { isScreenSharing, isCameraOn, isGuildMuted, isSelfMuted, isGuildDeafened, isSelfDeafened } = flags;
  return (
    <span className={styles.icons}>
      {isScreenSharing && (
        <Tooltip text={t`Screen Sharing`}>
          <span className={styles.live}>{t`Live`}</span>
        </Tooltip>
      )}
      {isCameraOn && icon(VideoCameraIcon, t`Camera On`)}
      {(isGuildMuted || isSelfMuted) &&
        icon(MicrophoneSlashIcon, isGuildMuted ? t`Community Muted` : t`Muted`, isGuildMuted)}
      {(isGuildDeafened || isSelfDeafened) &&
        icon(SpeakerSlashIcon, isGuildDeafened ? t`Community Deafened` : t`Deafened`, isGuildDeafened)}
    </span>
  );
}
