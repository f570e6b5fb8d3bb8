import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { userHasPermission } from "@/stores/permissions/computePermissions";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import { GuildMemberStore } from "./GuildMemberStore";

/** Returns what the current user may do with a member. Users who aren't members any more can still be banned. */
export function getMemberActions(guild: GuildRecord, userId: Id) {
  const isSelf = userId === UserStore.currentUserId;
  const isMember = GuildMemberStore.getMember(guild.id, userId) !== undefined;
  const may = (permission: bigint) => !isSelf && PermissionStore.canManageUser(permission, userId, guild);
  return {
    canChangeNickname:
      isMember &&
      (isSelf ? PermissionStore.can(Permissions.CHANGE_NICKNAME, guild) : may(Permissions.MANAGE_NICKNAMES)),
    canTransferOwnership: isMember && !isSelf && guild.isOwner(UserStore.currentUserId),
    canTimeout:
      isMember && may(Permissions.MODERATE_MEMBERS) && !userHasPermission(Permissions.MODERATE_MEMBERS, userId, guild),
    canKick: isMember && may(Permissions.KICK_MEMBERS),
    canBan: may(Permissions.BAN_MEMBERS),
    // The order of roles doesn't matter in voice channels: these permissions apply to every member.
    canMute: isMember && PermissionStore.can(Permissions.MUTE_MEMBERS, guild),
    canDeafen: isMember && PermissionStore.can(Permissions.DEAFEN_MEMBERS, guild),
    canMove: isMember && PermissionStore.can(Permissions.MOVE_MEMBERS, guild),
  };
}
