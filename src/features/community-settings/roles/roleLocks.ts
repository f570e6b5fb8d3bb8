import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { canManageRole } from "@/stores/permissions/roleOrder";
import { UserStore } from "@/stores/users/UserStore";
import type { PermissionLock } from "../permissions/permissionRules";
import { holds, lockPermission } from "../permissions/permissionRules";

export function isRoleLocked(guild: GuildRecord, role: GuildRoleRecord): boolean {
  const userId = UserStore.currentUserId;
  if (!userId) return true;
  if (guild.isOwner(userId) || role.isEveryone) return false;
  return !PermissionStore.can(Permissions.MANAGE_ROLES, guild) || !canManageRole(guild, userId, role);
}

/** Returns a function that gives each permission's lock. It uses the saved roles, not pending edits. */
export function getRolePermissionLocks(guild: GuildRecord, roleId: Id): (flag: bigint) => PermissionLock {
  const userId = UserStore.currentUserId;
  const role = guild.getRole(roleId);
  const own = PermissionStore.getGuildPermissions(guild.id);
  const forAll = !holds(own, Permissions.MANAGE_ROLES)
    ? t`You need Manage Roles to edit these permissions`
    : !role || isRoleLocked(guild, role)
      ? t`You cannot edit a role at or above your highest role`
      : undefined;
  if (!role || guild.isOwner(userId)) return () => ({ reason: forAll });

  const heldIds = [guild.id, ...(GuildMemberStore.getMember(guild.id, userId)?.roles ?? [])];
  const fromOthers = heldIds
    .filter((id) => id !== roleId)
    .reduce((set, id) => set | (guild.getRole(id)?.permissions ?? 0n), 0n);
  const onlyFromThisRole =
    heldIds.includes(roleId) && !holds(fromOthers, Permissions.ADMINISTRATOR) ? role.permissions & ~fromOthers : 0n;
  return (flag) =>
    lockPermission(
      forAll ?? (holds(own, flag) ? undefined : t`You cannot grant a permission you don't have`),
      holds(onlyFromThisRole, flag),
    );
}
