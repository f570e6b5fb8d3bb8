import { t } from "@lingui/core/macro";
import { CornersInIcon } from "@phosphor-icons/react/dist/csr/CornersIn";
import { CornersOutIcon } from "@phosphor-icons/react/dist/csr/CornersOut";
import { DesktopIcon } from "@phosphor-icons/react/dist/csr/Desktop";
import { DeviceMobileIcon } from "@phosphor-icons/react/dist/csr/DeviceMobile";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { MicrophoneSlashIcon } from "@phosphor-icons/react/dist/csr/MicrophoneSlash";
import { SpeakerSlashIcon } from "@phosphor-icons/react/dist/csr/SpeakerSlash";
import { observer } from "mobx-react-lite";
import type { ReactNode, RefObject } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ParticipantVolumeStore } from "@/voice/settings/ParticipantVolumeStore";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import type { VoiceParticipantSnapshot } from "@/voice/state/VoiceParticipantManager";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import styles from "./Tile.module.css";

interface TileBarProps {
  participant: VoiceParticipantSnapshot;
  displayName: string;
  tile: RefObject<HTMLElement | null>;
  onFullscreen: () => void;
  onMenu?: (event: OpeningEvent) => unknown;
}

const mark = (text: string, icon: ReactNode, className?: string | false) => (
  <Tooltip text={text}>
    <span role="img" aria-label={text} className={className || undefined}>
      {icon}
    </span>
  </Tooltip>
);

const tool = (text: string, icon: ReactNode, onClick: (event: OpeningEvent) => unknown, className?: string) => (
  <Tooltip text={text}>
    <button type="button" className={classes(styles.tool, className)} aria-label={text} onClick={onClick}>
      {icon}
    </button>
  </Tooltip>
);

/** A tile's name, state and buttons. */
export const TileBar = observer(function TileBar({
  participant,
  displayName,
  tile,
  onFullscreen,
  onMenu,
}: TileBarProps) {
  const { connectionId, isLocal } = participant;
  const state = VoiceStateManager.getVoiceStateByConnectionId(connectionId);
  const isSelfMuted = isLocal
    ? LocalVoiceStateStore.flags.self_mute
    : (state?.self_mute ?? !participant.isMicrophoneEnabled);
  // Everybody else hears a participant whom only the user has muted.
  const isLocalMuted = !isLocal && ParticipantVolumeStore.isLocalMuted(participant.userId ?? "");
  const isSelfDeafened = isLocal ? LocalVoiceStateStore.selfDeaf : state?.self_deaf;
  // The connection's id is shown only if the user is in the channel with several devices.
  const isOneOfSeveral = VoiceStateManager.getVoiceStatesOfUser(state?.user_id).some(
    ({ channel_id, connection_id }) => channel_id === state?.channel_id && connection_id !== connectionId,
  );
  const isFullscreen = WindowStore.isFullscreen(tile.current);

  return (
    <div className={styles.bar}>
      <div className={styles.chip}>
        <Tooltip text={displayName}>
          <bdi className={styles.name}>{displayName}</bdi>
        </Tooltip>
        {(state?.mute || isSelfMuted || isLocalMuted) &&
          mark(
            state?.mute ? t`Community Muted` : isSelfMuted ? t`Muted` : t`Local Mute`,
            <MicrophoneSlashIcon size={14} weight="fill" />,
            state?.mute && styles.imposed,
          )}
        {(state?.deaf || isSelfDeafened) &&
          mark(
            state?.deaf ? t`Community Deafened` : t`Deafened`,
            <SpeakerSlashIcon size={14} weight="fill" />,
            state?.deaf && styles.imposed,
          )}
        {state?.is_mobile
          ? mark(t`Mobile Device`, <DeviceMobileIcon size={14} weight="bold" />, styles.detail)
          : mark(t`Desktop Device`, <DesktopIcon size={14} weight="bold" />, styles.detail)}
        {connectionId && isOneOfSeveral && (
          <Tooltip text={t`Connection: ${connectionId}`}>
            <bdi className={classes(styles.connection, styles.detail)}>({connectionId})</bdi>
          </Tooltip>
        )}
      </div>
      <div className={styles.tools}>
        {document.fullscreenEnabled &&
          tool(
            isFullscreen ? t`Exit Fullscreen` : t`Fullscreen`,
            isFullscreen ? <CornersInIcon size={16} weight="bold" /> : <CornersOutIcon size={16} weight="bold" />,
            onFullscreen,
            styles.fullscreen,
          )}
        {onMenu && tool(t`Options for ${displayName}`, <DotsThreeIcon size={18} weight="bold" />, onMenu)}
      </div>
    </div>
  );
});
