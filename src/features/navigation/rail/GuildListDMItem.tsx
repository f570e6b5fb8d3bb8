import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { UserTag } from "@/avatars/UserTag";
import { openChannelMenu } from "@/open/channels";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { isMuted } from "@/stores/notifications/notificationRules";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { UserStore } from "@/stores/users/UserStore";
import { GuildVoiceBadge } from "./GuildVoiceBadge";
import { RailItem } from "./RailItem";

interface GuildListDMItemProps {
  channel: ChannelRecord;
  isSelected: boolean;
  voiceCallActive: boolean;
}

/** A conversation with unread messages or the current call, shown above the communities. */
export const GuildListDMItem = observer(function GuildListDMItem({
  channel,
  isSelected,
  voiceCallActive,
}: GuildListDMItemProps) {
  const recipient = UserStore.getUser(channel.getRecipientId());
  if (channel.isDM() && !recipient) return null;
  return (
    <RailItem
      isRound
      mark={voiceCallActive ? <GuildVoiceBadge /> : recipient?.bot && <UserTag size="sm" system={recipient.system} />}
      onMenu={(event) => openChannelMenu(event, { channelId: channel.id })}
      to={() => Routes.channel(channel)}
      name={getChannelDisplayName(channel)}
      isSelected={isSelected}
      isDimmed={isMuted(channel)}
      hasUnread={ReadStateStore.hasUnread(channel.id)}
      mentionCount={ReadStateStore.getMentionCount(channel.id)}
    >
      <ChannelAvatar channel={channel} size={44} />
    </RailItem>
  );
});
