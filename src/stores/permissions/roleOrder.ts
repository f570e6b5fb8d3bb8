import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";

function getHighestRole(guild: GuildRecord, userId: Id): GuildRoleRecord | undefined {
  return GuildMemberStore.getMember(guild.id, userId)?.getSortedRoles()[0];
}

/** Whether the first user outranks the second: owners rank highest, members without roles lowest. */
export function hasHigherRole(guild: GuildRecord, userId: Id, otherId: Id): boolean {
  if (guild.isOwner(userId)) return true;
  const [own, other] = [getHighestRole(guild, userId), getHighestRole(guild, otherId)];
  return own !== undefined && own.position > (other?.position ?? -1);
}

/** The owner may manage every role. Other members may only manage roles below their highest one. */
export function canManageRole(guild: GuildRecord, userId: Id, role: GuildRoleRecord): boolean {
  if (guild.isOwner(userId)) return true;
  const own = getHighestRole(guild, userId);
  if (!own) return false;
  if (own.position !== role.position) return own.position > role.position;
  // Of two roles at one position, the later one in the guild's map is the higher.
  const ids = [...guild.roles.keys()];
  return ids.indexOf(own.id) > ids.indexOf(role.id);
}

/** The owner may manage every member. Others may only manage members with lower roles, and never the owner. */
export const canManageTarget = (guild: GuildRecord, userId: Id, targetId: Id): boolean =>
  guild.isOwner(userId) || (!guild.isOwner(targetId) && hasHigherRole(guild, userId, targetId));

/** Returns a sorted copy: the highest role first. Of roles at the same position, the older one comes first. */
export const sortRolesByPosition = (
  roles: Iterable<GuildRoleRecord>,
  getPosition = (role: GuildRoleRecord) => role.position,
): GuildRoleRecord[] => [...roles].sort((a, b) => getPosition(b) - getPosition(a) || compareSnowflakes(a.id, b.id));
