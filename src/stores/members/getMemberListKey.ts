import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

/** The same for channels that list the same people: those of one community with the same overwrites. */
export const getMemberListKey = (channel: ChannelRecord): string =>
  channel.guildId ? JSON.stringify([channel.guildId, channel.toJSON().permission_overwrites ?? []]) : channel.id;
