import {
  ALL_PERMISSIONS,
  MFA_REQUIRED_PERMISSIONS,
  type PermissionName,
  Permissions,
} from "../../src/core/api/Permissions.ts";
import type { Id, Overwrite } from "../../src/core/wire.ts";
import { forbidden } from "../http/refusal.ts";
import { type Community, type Room, state } from "../state.ts";

const CATEGORY = 4;

function withOverwrites(bits: bigint, overwrites: (Overwrite | undefined)[]): bigint {
  let allow = 0n;
  let deny = 0n;
  for (const overwrite of overwrites) {
    allow |= BigInt(overwrite?.allow ?? 0);
    deny |= BigInt(overwrite?.deny ?? 0);
  }
  return (bits & ~deny) | allow;
}

/** What somebody may do in a community, or in one of its channels. Who isn't a member may do nothing. */
export function permissionsIn(community: Community, userId: Id, room?: Room): bigint {
  const member = community.members.get(userId);
  if (!member) return 0n;
  const { id, owner_id, mfa_level } = community.guild;
  const withheld = mfa_level === 1 && !state.accounts.get(userId)?.user.mfa_enabled ? MFA_REQUIRED_PERMISSIONS : 0n;
  if (owner_id === userId) return ALL_PERMISSIONS & ~withheld;
  let bits = 0n;
  for (const role of [id, ...member.roles]) bits |= BigInt(community.roles.get(role)?.permissions ?? 0);
  if (bits & Permissions.ADMINISTRATOR) return ALL_PERMISSIONS & ~withheld;
  const overwrites = room?.channel.permission_overwrites ?? [];
  const of = (target: Id) => overwrites.find((overwrite) => overwrite.id === target);
  if (overwrites.length > 0) {
    bits = withOverwrites(bits, [of(id)]);
    bits = withOverwrites(bits, member.roles.map(of));
    bits = withOverwrites(bits, [of(userId)]);
  }
  return bits & ~withheld;
}

export const communityOf = (room: Room): Community | undefined => state.communities.get(room.channel.guild_id ?? "");

/** In a private channel its people may do everything; what is kept from them there is checked where it happens. */
export function may(userId: Id, permission: PermissionName, where: Community | Room): boolean {
  const bit = Permissions[permission];
  if ("guild" in where) return (permissionsIn(where, userId) & bit) !== 0n;
  const community = communityOf(where);
  return community ? (permissionsIn(community, userId, where) & bit) !== 0n : where.people.includes(userId);
}

/** A category shows as soon as one of its channels does, or that channel would stand nowhere. */
export function canSee(userId: Id, room: Room): boolean {
  if (may(userId, "VIEW_CHANNEL", room)) return true;
  if (room.channel.type !== CATEGORY) return false;
  for (const child of communityOf(room)!.rooms.values())
    if (child.channel.parent_id === room.channel.id && may(userId, "VIEW_CHANNEL", child)) return true;
  return false;
}

/** Refuses whoever lacks a permission. */
export function demand(userId: Id, permission: PermissionName, where: Community | Room): void {
  if (!may(userId, permission, where)) throw forbidden();
}
