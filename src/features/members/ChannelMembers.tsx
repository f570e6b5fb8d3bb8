import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildChannelMembers } from "./GuildChannelMembers";
import { PrivateChannelMembers } from "./PrivateChannelMembers";

/** Who is in a channel. It fills its flex parent. */
export function ChannelMembers({ channel }: { channel: ChannelRecord }) {
  const { guildId } = channel;
  if (!guildId) return <PrivateChannelMembers key={channel.id} channel={channel} />;
  // Channels with the same overwrites have the same list, whose rows stay on screen between them.
  const key = JSON.stringify([guildId, channel.toJSON().permission_overwrites ?? []]);
  return <GuildChannelMembers key={key} guildId={guildId} channelId={channel.id} />;
}
