import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "./ChannelRecord";
import { ChannelStore } from "./ChannelStore";
import { getChannelDisplayName } from "./getChannelDisplayName";
import { isSyncedWith } from "./overwrites";

/** Returns a warning if a channel's access differs from its category's: it may be public in a private category. */
export function describeUnsyncedAccess(channel: ChannelRecord, category: ChannelRecord): string | undefined {
  if (isSyncedWith(channel, category)) return;
  const channelName = getChannelDisplayName(channel);
  const categoryName = getChannelDisplayName(category);
  return t`${channelName} keeps its own access, which differs from that of ${categoryName}.`;
}

/** Returns a warning for each channel whose access won't change along with this category's. */
export const listUnsyncedAccess = (guildId: Id, category: ChannelRecord): readonly string[] =>
  ChannelStore.getGuildChannels(guildId).flatMap((channel) =>
    channel.parentId === category.id ? (describeUnsyncedAccess(channel, category) ?? []) : [],
  );
