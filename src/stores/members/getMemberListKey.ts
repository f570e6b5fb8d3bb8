import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** Returns the same key for channels with the same member list: those of one guild with the same overwrites. */
export const getMemberListKey = (channel: ChannelRecord): string =>
  channel.guildId ? JSON.stringify([channel.guildId, channel.toJSON().permission_overwrites ?? []]) : channel.id;
