import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { openChannelMenu } from "@/open/channels";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RailItem } from "./RailItem";

interface GuildListDMItemProps {
  channel: ChannelRecord;
  isSelected: boolean;
}

/** A private conversation that has something new, above the communities. */
export const GuildListDMItem = observer(function GuildListDMItem({ channel, isSelected }: GuildListDMItemProps) {
  return (
    <RailItem
      isRound
      onMenu={(event) => openChannelMenu(event, { channelId: channel.id })}
      to={Routes.dmChannel(channel.id)}
      name={getChannelDisplayName(channel)}
      isSelected={isSelected}
      isDimmed={UserGuildSettingsStore.isChannelMuted(null, channel.id)}
      hasUnread={ReadStateStore.hasUnread(channel.id)}
      mentionCount={ReadStateStore.getMentionCount(channel.id)}
    >
      <ChannelAvatar channel={channel} size={44} />
    </RailItem>
  );
});
