import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";

const recipientSetKey = (userIds: readonly Id[]) => JSON.stringify([...new Set(userIds)].sort());

/** Returns the groups of exactly these users, the last active one first. A single user has a DM instead of a group. */
export function findDuplicateGroups(userIds: readonly Id[], excludeChannelId?: Id): ChannelRecord[] {
  if (userIds.length < 2) return [];
  const key = recipientSetKey(userIds);
  return ChannelStore.getPrivateChannels()
    .filter(
      (channel) =>
        channel.isGroupDM() && channel.id !== excludeChannelId && recipientSetKey(channel.recipientIds) === key,
    )
    .sort((a, b) => compareSnowflakes(b.lastMessageId ?? b.id, a.lastMessageId ?? a.id));
}
