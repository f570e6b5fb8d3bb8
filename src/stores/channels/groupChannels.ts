import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "./ChannelRecord";

export interface ChannelGroup {
  category: ChannelRecord | null;
  /** Text and link channels before voice channels, both sorted by position. */
  channels: readonly ChannelRecord[];
}

const putVoiceLast = (channels: readonly ChannelRecord[]) => [
  ...channels.filter((channel) => channel.isGuildText() || channel.type === ChannelType.GUILD_LINK),
  ...channels.filter((channel) => channel.isGuildVoice()),
];

/** Returns a group of the channels without a category, then one for each category. */
export function groupChannels(channels: readonly ChannelRecord[]): ChannelGroup[] {
  const categories = channels.filter((channel) => channel.isGuildCategory());
  const childrenOf = Map.groupBy(channels, ({ parentId }) => parentId);
  return [null, ...categories].map((category) => {
    return { category, channels: putVoiceLast(childrenOf.get(category?.id ?? null) ?? []) };
  });
}
