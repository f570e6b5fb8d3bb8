import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";

export function getHighestRole(guild: GuildRecord, userId: Id): GuildRoleRecord | undefined {
  return GuildMemberStore.getMember(guild.id, userId)?.getSortedRoles()[0];
}

/** Whether the first outranks the second: owners rank highest, members without roles lowest. */
export function hasHigherRole(guild: GuildRecord, userId: Id, otherId: Id): boolean {
  if (guild.isOwner(userId)) return true;
  const [own, other] = [getHighestRole(guild, userId), getHighestRole(guild, otherId)];
  return own !== undefined && own.position > (other?.position ?? -1);
}

/** The owner may manage every role, anybody else only those below their own highest. */
export function canManageRole(guild: GuildRecord, userId: Id, role: GuildRoleRecord): boolean {
  return guild.isOwner(userId) || role.position < (getHighestRole(guild, userId)?.position ?? 0);
}
