import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import type { UserRecord } from "./UserRecord";

/**
 * The name to show for somebody: the nickname in the community (the selected one, if none is given), outside of
 * communities the one in the group, then the user's own name for a friend, then the friend's own.
 */
export function resolveDisplayName(user: UserRecord, guildId?: Id | null, channelId?: Id | null): string {
  const place = guildId || SelectedGuildStore.selectedGuildId;
  const nickname = place
    ? GuildMemberStore.getMember(place, user.id)?.nick
    : ChannelStore.getChannel(channelId)?.nicks[user.id];
  return nickname || RelationshipStore.getRelationship(user.id)?.nickname || user.displayName;
}
