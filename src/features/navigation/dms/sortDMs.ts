import { RelationshipType } from "@/core/api/constants";
import { compareSnowflakes, timestampToSnowflake } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserPinnedDMStore } from "@/stores/channels/UserPinnedDMStore";
import type { RelationshipRecord } from "@/stores/relationships/RelationshipRecord";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";

/** Returns the id of the last message, or a snowflake for the start of the friendship if that was later. */
function getDMSortKey(channel: ChannelRecord, friendship: RelationshipRecord | undefined): Id {
  const last = channel.lastMessageId ?? channel.id;

  if (!friendship || friendship.type !== RelationshipType.FRIEND) return last;
  const since = friendship.since?.getTime();
  const beginning = since ? timestampToSnowflake(since) : "0";
  return compareSnowflakes(beginning, last) > 0 ? beginning : last;
}

/** Returns the pinned conversations in the user's order, and the others with the latest first. */
export function sortDMs(): { pinned: ChannelRecord[]; recent: ChannelRecord[] } {
  const pins = UserPinnedDMStore.pinnedDMs;
  const channels = ChannelStore.getPrivateChannels();
  // Observing the whole map is much cheaper than observing each of a thousand relationships.
  const relationships = new Map<Id | undefined, RelationshipRecord>();
  for (const relationship of RelationshipStore.getRelationships()) relationships.set(relationship.id, relationship);
  const keys = new Map(
    channels.map((channel) => [channel, getDMSortKey(channel, relationships.get(channel.getRecipientId()))]),
  );
  return {
    pinned: channels
      .filter((channel) => pins.includes(channel.id))
      .sort((a, b) => pins.indexOf(a.id) - pins.indexOf(b.id)),
    recent: channels
      .filter((channel) => !pins.includes(channel.id))
      .sort((a, b) => compareSnowflakes(keys.get(b)!, keys.get(a)!) || (a.id < b.id ? -1 : 1)),
  };
}
