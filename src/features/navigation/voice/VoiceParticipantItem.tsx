import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Avatar } from "@/avatars/Avatar";
import { UserProfilePopoutTrigger } from "@/avatars/UserProfilePopoutTrigger";
import { openVoiceParticipantMenu } from "@/open/voice";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { NavRow } from "@/uikit/layout/NavRow";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";
import { getVoiceFlags, isAnySpeaking } from "./getVoiceFlags";
import styles from "./VoiceParticipants.module.css";
import { VoiceStateIcons } from "./VoiceStateIcons";

interface VoiceParticipantItemProps {
  user: UserRecord;
  state: VoiceStateRecord;
  /** All of the user's connections, if the row stands for several. */
  states?: readonly VoiceStateRecord[];
  /** Shown at the row's end. */
  children?: ReactNode;
}

export const VoiceParticipantItem = observer(function VoiceParticipantItem({
  user,
  state,
  states = [state],
  children,
}: VoiceParticipantItemProps) {
  const place = { guildId: state.guild_id, channelId: state.channel_id };
  const displayName = resolveDisplayName(user, place.guildId, place.channelId);

  return (
    <NavRow
      dragHandle={{ id: `${state.channel_id}/${user.id}`, name: displayName }}
      onMenu={(event) =>
        openVoiceParticipantMenu(event, {
          user,
          guildId: state.guild_id,
          connectionId: states.length > 1 ? undefined : state.connection_id,
        })
      }
    >
      <UserProfilePopoutTrigger user={user} {...place} disableContextMenu>
        <button
          type="button"
          className={styles.participant}
          aria-label={t`Open profile for ${displayName}`}
          data-speaking={isAnySpeaking(states)}
          data-own={user.id === UserStore.currentUserId}
        >
          <Avatar className={styles.avatar} user={user} guildId={place.guildId} size={24} />
          <span dir="auto" className={styles.name}>
            {displayName}
          </span>
        </button>
      </UserProfilePopoutTrigger>
      <VoiceStateIcons {...getVoiceFlags(states)} />
      {children}
    </NavRow>
  );
});
