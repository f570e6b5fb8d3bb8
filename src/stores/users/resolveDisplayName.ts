import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import type { UserRecord } from "./UserRecord";

/**
 * Returns the name to show for a user: the nickname in the guild or group, else the one that the signed-in user gave a
 * friend, else the user's own name. Without `guildId` and `channelId`, the selected guild is used.
 */
export function resolveDisplayName(user: UserRecord, guildId?: Id | null, channelId?: Id | null): string {
  const channel = guildId ? undefined : ChannelStore.getChannel(channelId);
  const place = guildId || (channel ? channel.guildId : SelectedGuildStore.selectedGuildId);
  const nickname = place ? GuildMemberStore.getMember(place, user.id)?.nick : channel?.nicks[user.id];
  return nickname || RelationshipStore.getRelationship(user.id)?.nickname || user.displayName;
}
