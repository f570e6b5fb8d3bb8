import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "./ChannelRecord";
import { ChannelStore } from "./ChannelStore";
import { getChannelDisplayName } from "./getChannelDisplayName";
import { isSyncedWith } from "./overwrites";

/** Says so when a channel's access doesn't follow a category's, which nobody expects of one in a private category. */
export function describeOwnAccess(channel: ChannelRecord, category: ChannelRecord): string | undefined {
  if (isSyncedWith(channel, category)) return;
  const channelName = getChannelDisplayName(channel);
  const categoryName = getChannelDisplayName(category);
  return t`${channelName} keeps its own access, which differs from that of ${categoryName}.`;
}

/** One line for each channel that won't follow when the access of this category is changed now. */
export const listOwnAccess = (guildId: Id, category: ChannelRecord): readonly string[] =>
  ChannelStore.getGuildChannels(guildId).flatMap((channel) =>
    channel.parentId === category.id ? (describeOwnAccess(channel, category) ?? []) : [],
  );
