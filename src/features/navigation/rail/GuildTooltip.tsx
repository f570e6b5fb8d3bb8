import { t } from "@lingui/core/macro";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { AvatarStack } from "@/avatars/AvatarStack";
import { VerifiedBadge } from "@/avatars/VerifiedBadge";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { SortedGuildStore } from "@/stores/guilds/SortedGuildStore";
import { getMuteStatusLabel } from "@/stores/notifications/notificationLabels";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import styles from "./GuildTooltip.module.css";
import { getVoiceUsers, isStaffOnly, showsInvitesPaused } from "./guildStatus";

/** The tooltip of a community in the rail: its name, its state, and who is in its voice channels. */
export const GuildTooltip = observer(function GuildTooltip({ guild }: { guild: GuildRecord }) {
  const { muted, mute_config } = UserGuildSettingsStore.getSettings(guild.id);
  const voiceUsers = getVoiceUsers(guild.id);
  const ids = SortedGuildStore.guilds.map(({ id }) => id);
  const [index, selectedIndex] = [ids.indexOf(guild.id), ids.indexOf(SelectedGuildStore.selectedGuildId ?? "")];

  return (
    <div className={styles.tooltip}>
      <div className={styles.line}>
        {guild.features.has("VERIFIED") && <VerifiedBadge size={18} />}
        <bdi>{guild.name}</bdi>
      </div>
      {guild.unavailable && <div className={styles.detail}>{t`We messed up! Hang tight, we're working on it.`}</div>}
      {isStaffOnly(guild) && <div className={styles.error}>{t`Only accessible to Nembra staff`}</div>}
      {showsInvitesPaused(guild) && (
        <div className={styles.detail}>{t`Invites are currently paused in this community`}</div>
      )}
      {muted && (
        <div className={styles.detail}>
          <BellSlashIcon size={14} weight="fill" />
          {getMuteStatusLabel(muted, mute_config)}
        </div>
      )}
      {voiceUsers.length > 0 && (
        <div className={styles.line}>
          <SpeakerHighIcon size={18} weight="fill" />
          <AvatarStack size={32}>
            {voiceUsers.map((user) => (
              <Avatar key={user.id} user={user} guildId={guild.id} size={32} />
            ))}
          </AvatarStack>
        </div>
      )}
      {selectedIndex >= 0 && index !== selectedIndex && (
        <KeybindHint action={index < selectedIndex ? "navigate_server_previous" : "navigate_server_next"} />
      )}
    </div>
  );
});
