import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";

export interface ChannelGroup {
  category: ChannelRecord | null;
  /** Texts and links before voice, each in the community's order. */
  channels: readonly ChannelRecord[];
}

export interface ChannelFilter {
  isCollapsed: (category: ChannelRecord) => boolean;
  hideMuted: boolean;
  isActive: (channel: ChannelRecord) => boolean;
  /** The user is in this voice channel. */
  isConnected: (channel: ChannelRecord) => boolean;
  isMuted: (channel: ChannelRecord) => boolean;
  hasActivity: (channel: ChannelRecord) => boolean;
  hasMentions: (channel: ChannelRecord) => boolean;
}

const isVoice = (channel: ChannelRecord) => channel.type === ChannelType.GUILD_VOICE;
const isText = (channel: ChannelRecord) =>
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

/**
 * What the user sees of the groups: muted channels may be hidden, and a collapsed category keeps what is open or has
 * something new. Neither ever hides the channel the user is in, nor a muted one with the mentions that the rail counts.
 */
export function filterGroups(groups: readonly ChannelGroup[], filter: ChannelFilter): ChannelGroup[] {
  const { isCollapsed, hideMuted, isConnected, isMuted, hasActivity, hasMentions } = filter;
  const isActive = (channel: ChannelRecord) => filter.isActive(channel) || isConnected(channel);
  return groups.flatMap(({ category, channels }) => {
    const isMentionedAnyway = (channel: ChannelRecord) => isMuted(channel) && hasMentions(channel);
    const visible = hideMuted
      ? channels.filter((channel) => isActive(channel) || !isMuted(channel) || hasMentions(channel))
      : channels;
    if (visible.length === 0 && (!category || hideMuted)) return [];
    if (!category || !isCollapsed(category)) return [{ category, channels: visible }];
    const news = visible.filter(hideMuted ? isMentionedAnyway : hasActivity);
    const kept = [...new Set([...visible.filter(isConnected), ...visible.filter(isActive), ...news])];
    return [{ category, channels: [...kept.filter(isText), ...kept.filter(isVoice)] }];
  });
}
