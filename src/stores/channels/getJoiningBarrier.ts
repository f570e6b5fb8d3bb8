import { Permissions } from "@/core/api/Permissions";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import type { ChannelRecord } from "./ChannelRecord";

/** Returns the gateway's error code if the user may not join a guild's voice channel, else undefined. */
export function getJoiningBarrier(channel: ChannelRecord) {
  const user = UserStore.currentUser;
  const { guildId } = channel;
  if (GuildMemberStore.isUserTimedOut(guildId, user?.id)) return "VOICE_MEMBER_TIMED_OUT";
  if (!user?.isClaimed() && !GuildStore.getGuild(guildId)?.isOwner(user?.id)) return "VOICE_UNCLAIMED_ACCOUNT";
  return PermissionStore.can(Permissions.CONNECT, channel) ? undefined : "VOICE_PERMISSION_DENIED";
}
