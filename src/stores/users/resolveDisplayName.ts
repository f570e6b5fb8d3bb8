import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import type { UserRecord } from "./UserRecord";

/**
 * The name to show for somebody: the nickname in the community or group (in the selected community, if neither is
 * given), then the user's own name for a friend, then the friend's own.
 */
export function resolveDisplayName(user: UserRecord, guildId?: Id | null, channelId?: Id | null): string {
  const channel = guildId ? undefined : ChannelStore.getChannel(channelId);
  const place = guildId || (channel ? channel.guildId : SelectedGuildStore.selectedGuildId);
  const nickname = place ? GuildMemberStore.getMember(place, user.id)?.nick : channel?.nicks[user.id];
  return nickname || RelationshipStore.getRelationship(user.id)?.nickname || user.displayName;
}
