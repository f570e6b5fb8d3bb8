import { t } from "@lingui/core/macro";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ParticipantVolumeStore } from "@/voice/settings/ParticipantVolumeStore";

/** Mutes a user on this phone only. "Local Mute" and "Local Deafen" do the same, and "Unmute" undoes either. */
export const LocalMuteSheetItems = observer(function LocalMuteSheetItems({ userId }: { userId: Id }) {
  const setMuted = (isMuted: boolean) => () => ParticipantVolumeStore.setLocalMute(userId, isMuted);
  if (ParticipantVolumeStore.isLocalMuted(userId))
    return (
      <MenuItem icon={<SpeakerHighIcon weight="fill" />} onClick={setMuted(false)}>
        {t({ message: "Unmute", context: "incoming sound" })}
      </MenuItem>
    );
  return (
    <>
      <MenuItem icon={<MicrophoneSlashIcon weight="fill" />} onClick={setMuted(true)}>{t`Local Mute`}</MenuItem>
      <MenuItem icon={<SpeakerSlashIcon weight="fill" />} onClick={setMuted(true)}>{t`Local Deafen`}</MenuItem>
    </>
  );
});
