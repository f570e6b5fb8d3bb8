import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { observer } from "mobx-react-lite";
import { AvatarStack } from "@/avatars/AvatarStack";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { isMuted } from "@/stores/notifications/notificationRules";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { UserStore } from "@/stores/users/UserStore";
import { useHeldRows } from "@/uikit/hooks/useHeldRows";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import { StackUserAvatar } from "./StackUserAvatar";
import styles from "./VoiceParticipants.module.css";

interface CollapsedVoiceParticipantsProps {
  guildId: Id;
  /** A collapsed category, or the joined channel inside one. */
  of: { categoryId: Id } | { channelId: Id };
}

/** The users in the category's voice channels, or in the channel, as a stack of avatars. */
export const CollapsedVoiceParticipants = observer(function CollapsedVoiceParticipants({
  guildId,
  of,
}: CollapsedVoiceParticipantsProps) {
  const isCategory = "categoryId" in of;
  const isHidden = (channelId: Id) =>
    UserGuildSettingsStore.getSettings(guildId).hide_muted_channels && isMuted({ id: channelId, guildId });
  const states = VoiceStateManager.getAllVoiceStatesInGuild(guildId).filter(({ channel_id: id }) =>
    isCategory ? ChannelStore.getChannel(id)?.parentId === of.categoryId && !isHidden(id) : id === of.channelId,
  );
  const present = Map.groupBy(states, (state) => state.user_id);
  const groups = useHeldRows("channels", [...present], present.has(UserStore.currentUserId ?? ""));
  if (groups.length === 0) return null;
  if (isCategory) groups.sort(([one], [other]) => one.localeCompare(other));

  return (
    <div className={isCategory ? styles.categoryStack : styles.channelStack}>
      {isCategory && <SpeakerHighIcon size={18} />}
      <AvatarStack maxVisible={isCategory ? 7 : 10}>
        {groups.map(([userId, own]) => {
          const user = UserStore.getUser(userId);
          return user && <StackUserAvatar key={userId} user={user} states={own} />;
        })}
      </AvatarStack>
    </div>
  );
});
