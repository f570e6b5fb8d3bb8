import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getMemberListKey } from "@/stores/members/getMemberListKey";
import { GuildChannelMembers } from "./GuildChannelMembers";
import { PrivateChannelMembers } from "./PrivateChannelMembers";

/** The member list of a channel. Fills its flex parent. */
export function ChannelMembers({ channel }: { channel: ChannelRecord }) {
  const { guildId } = channel;
  // Channels with the same member list share a key, so that the rows stay when the user switches between them.
  const key = getMemberListKey(channel);
  if (!guildId) return <PrivateChannelMembers key={key} channel={channel} />;
  return <GuildChannelMembers key={key} guildId={guildId} channelId={channel.id} />;
}
