import { ALL_PERMISSIONS, DEFAULT_PERMISSIONS, MFA_REQUIRED_PERMISSIONS, Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";

interface Preview {
  /** Overwrites that replace the channel's overwrites with the same id. */
  overwrites?: ReadonlyMap<Id, Pick<PermissionOverwriteRecord, "allow" | "deny">>;
  /** Roles that replace the guild's roles with the same id. */
  roles?: ReadonlyMap<Id, Pick<GuildRoleRecord, "permissions">>;
  /** Replaces the member's roles. To get what these roles alone allow, pass the guild's id as `userId`. */
  roleIds?: Iterable<Id>;
  /** Whether to leave out moderation permissions if the guild requires a second factor and the user has none. */
  checkMfa?: boolean;
}

/**
 * Returns a user's permissions in a guild or channel. A user whose member isn't loaded has those of @everyone. To get
 * the permissions of @everyone, pass the guild's id as `userId`.
 */
export function computePermissions(
  userId: Id,
  target: GuildRecord | ChannelRecord,
  { overwrites, roles, checkMfa = true, ...preview }: Preview = {},
): bigint {
  const channel = target instanceof ChannelRecord ? target : undefined;
  const guild = target instanceof ChannelRecord ? GuildStore.getGuild(target.guildId) : target;
  if (!guild) return 0n;

  const member = GuildMemberStore.getMember(guild.id, userId);
  const roleIds = [...(preview.roleIds ?? member?.roles ?? [])];
  const roleOf = (id: Id) => roles?.get(id) ?? guild.roles.get(id);
  const everyone = roleOf(guild.id)?.permissions ?? DEFAULT_PERMISSIONS;
  let set = roleIds.reduce((set, id) => set | (roleOf(id)?.permissions ?? 0n), everyone);

  if (guild.isOwner(userId) || set & Permissions.ADMINISTRATOR) {
    set = ALL_PERMISSIONS;
  } else if (channel || overwrites) {
    const overwriteOf = (id: Id) => overwrites?.get(id) ?? channel?.permissionOverwrites.get(id);
    // What one role of the member allows outweighs what another denies, so all roles are one step.
    for (const ids of [[guild.id], roleIds, member ? [userId] : []]) {
      const step = ids.flatMap((id) => overwriteOf(id) ?? []);
      set &= ~step.reduce((deny, overwrite) => deny | overwrite.deny, 0n);
      set |= step.reduce((allow, overwrite) => allow | overwrite.allow, 0n);
    }
  }
  return checkMfa && lacksRequiredMfa(guild, userId) ? set & ~MFA_REQUIRED_PERMISSIONS : set;
}

function lacksRequiredMfa(guild: GuildRecord, userId: Id): boolean {
  const user = UserStore.currentUser;
  return guild.mfaLevel === 1 && user?.id === userId && !user.mfaEnabled;
}

/** Whether a user has all of the given permissions in `target`. `PermissionStore` has those of the signed-in user. */
export const userHasPermission = (permissions: bigint, userId: Id, target: GuildRecord | ChannelRecord): boolean =>
  (computePermissions(userId, target) & permissions) === permissions;
