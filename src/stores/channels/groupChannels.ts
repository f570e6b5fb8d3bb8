import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "./ChannelRecord";

export interface ChannelGroup {
  category: ChannelRecord | null;
  /** Texts and links before voice, each in the community's order. */
  channels: readonly ChannelRecord[];
}

export const isVoice = (channel: ChannelRecord) => channel.type === ChannelType.GUILD_VOICE;
export const isText = (channel: ChannelRecord) =>
  channel.type === ChannelType.GUILD_TEXT || channel.type === ChannelType.GUILD_LINK;

/** The channels without a category, then each category with its own. */
export function groupChannels(channels: readonly ChannelRecord[]): ChannelGroup[] {
  const categories = channels.filter((channel) => channel.type === ChannelType.GUILD_CATEGORY);
  const childrenOf = Map.groupBy(channels, ({ parentId }) => parentId);
  return [null, ...categories].map((category) => {
    const children = childrenOf.get(category?.id ?? null) ?? [];
    return { category, channels: [...children.filter(isText), ...children.filter(isVoice)] };
  });
}
