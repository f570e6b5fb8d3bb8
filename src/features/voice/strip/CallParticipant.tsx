import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import type { Id } from "@/core/wire/common";
import { openUserMenu } from "@/open/people";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { ParticipantVolumeStore } from "@/voice/settings/ParticipantVolumeStore";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import styles from "./CallStrip.module.css";

interface CallParticipantProps {
  user: UserRecord;
  channelId: Id;
  size: number;
}

export const CallParticipant = observer(function CallParticipant({ user, channelId, size }: CallParticipantProps) {
  const states = VoiceStateManager.getAllVoiceStatesInChannel(channelId).filter((state) => state.user_id === user.id);
  const isRinging = states.length === 0;
  // A participant whom the user has muted locally in a voice channel, maybe long ago, is muted here, too.
  const isLocalMuted = ParticipantVolumeStore.isLocalMuted(user.id);
  const openMenu = (event: OpeningEvent) => void openUserMenu(event, { user, channelId, isCallContext: true });
  const { isPressed: _, ...menuTrigger } = useMenuTrigger(openMenu);
  const name = resolveDisplayName(user, null, channelId);
  return (
    <Tooltip text={name}>
      <button
        type="button"
        className={styles.participant}
        aria-label={name}
        data-ringing={isRinging}
        data-speaking={states.some((state) => MediaEngineFacade.isSpeaking(state))}
        onClick={openMenu}
        {...menuTrigger}
      >
        {isRinging && [0, 1, 2].map((index) => <span key={index} className={styles.ripple} />)}
        {!isRinging && (isLocalMuted || states.every((state) => MediaEngineFacade.withOwnFlags(state).self_mute)) && (
          <span className={styles.muted}>
            <MicrophoneSlashIcon size={Math.max(10, size / 6)} weight="fill" />
          </span>
        )}
        <Avatar user={user} size={size} />
      </button>
    </Tooltip>
  );
});
