import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getMemberListKey } from "@/stores/members/getMemberListKey";
import { GuildChannelMembers } from "./GuildChannelMembers";
import { PrivateChannelMembers } from "./PrivateChannelMembers";

/** Who is in a channel. It fills its flex parent. */
export function ChannelMembers({ channel }: { channel: ChannelRecord }) {
  const { guildId } = channel;
  // The rows stay on screen between channels with the same list.
  const key = getMemberListKey(channel);
  if (!guildId) return <PrivateChannelMembers key={key} channel={channel} />;
  return <GuildChannelMembers key={key} guildId={guildId} channelId={channel.id} />;
}
