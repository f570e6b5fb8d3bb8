/*
 * Works out what a user may do in a guild or channel as a set of bits, and answers yes-or-no
 * questions from it. permissionsIn combines roles, overwrites and the MFA rule; may tests one
 * named bit of the result, and the visibility, history and 403 checks build on may. Nothing is
 * cached or changed here, so an edit to a role or overwrite counts from the next call.
 */
import {
  ALL_PERMISSIONS,
  MFA_REQUIRED_PERMISSIONS,
  type PermissionName,
  Permissions,
} from "../../src/core/api/Permissions.ts";
import type { Overwrite } from "../../src/core/wire/channels.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { CATEGORY } from "../channels/storedChannels.ts";
import { forbidden } from "../http/refusal.ts";
import { type StoredChannel, type StoredGuild, state } from "../state.ts";

/**
 * Merges overwrites of equal rank: an allow in one beats a deny in another, whatever their order.
 * With bits 0110, one denying 0010 and one allowing it, the result is 0100 | 0010 = 0110. Missing
 * overwrites count as 0.
 */
function withOverwrites(bits: bigint, overwrites: (Overwrite | undefined)[]): bigint {
  let allow = 0n;
  let deny = 0n;
  for (const overwrite of overwrites) {
    allow |= BigInt(overwrite?.allow ?? 0);
    deny |= BigInt(overwrite?.deny ?? 0);
  }
  return (bits & ~deny) | allow;
}

/** A user's permissions in a guild or channel; none for non-members. */
export function permissionsIn(guild: StoredGuild, userId: Id, channel?: StoredChannel): bigint {
  const member = guild.members.get(userId);
  if (!member) return 0n;
  const { id, owner_id, mfa_level } = guild.record;
  // Removed from each result below, so neither ownership nor ADMINISTRATOR brings these
  // permissions back while the account lacks MFA.
  const withheld = mfa_level === 1 && !state.accounts.get(userId)?.user.mfa_enabled ? MFA_REQUIRED_PERMISSIONS : 0n;
  if (owner_id === userId) return ALL_PERMISSIONS & ~withheld;
  let bits = 0n;
  for (const role of [id, ...member.roles]) bits |= BigInt(guild.roles.get(role)?.permissions ?? 0);
  // Returns before the overwrites, so a channel can't restrict an administrator.
  if (bits & Permissions.ADMINISTRATOR) return ALL_PERMISSIONS & ~withheld;
  const overwrites = channel?.record.permission_overwrites ?? [];
  const of = (target: Id) => overwrites.find((overwrite) => overwrite.id === target);
  if (overwrites.length > 0) {
    bits = withOverwrites(bits, [of(id)]);
    bits = withOverwrites(bits, member.roles.map(of));
    bits = withOverwrites(bits, [of(userId)]);
  }
  return bits & ~withheld;
}

export const guildOf = (channel: StoredChannel): StoredGuild | undefined =>
  state.guilds.get(channel.record.guild_id ?? "");

/** Recipients of a private channel have every permission here. What they may not do is checked in the routes. */
export function may(userId: Id, permission: PermissionName, where: StoredGuild | StoredChannel): boolean {
  const bit = Permissions[permission];
  // Only a stored guild has `roles`, which tells the two types apart. Asking about a guild ignores
  // channel overwrites.
  if ("roles" in where) return (permissionsIn(where, userId) & bit) !== 0n;
  const guild = guildOf(where);
  return guild ? (permissionsIn(guild, userId, where) & bit) !== 0n : where.recipientIds.includes(userId);
}

/** A category is visible whenever one of its channels is, so that the channel has a parent. */
export function canSee(userId: Id, channel: StoredChannel): boolean {
  if (may(userId, "VIEW_CHANNEL", channel)) return true;
  if (channel.record.type !== CATEGORY) return false;
  for (const child of guildOf(channel)!.channels.values())
    if (child.record.parent_id === channel.record.id && may(userId, "VIEW_CHANNEL", child)) return true;
  return false;
}

/** Whether the user may read earlier messages in the channel. */
export const canReadHistory = (userId: Id, channel: StoredChannel): boolean =>
  canSee(userId, channel) && may(userId, "READ_MESSAGE_HISTORY", channel);

export const sharedGuilds = (one: Id, other: Id): Id[] =>
  [...state.guilds.values()]
    .filter(({ members }) => members.has(one) && members.has(other))
    .map(({ record: guild }) => guild.id);

/** Throws 403 without the permission. */
export function demand(userId: Id, permission: PermissionName, where: StoredGuild | StoredChannel): void {
  if (!may(userId, permission, where)) throw forbidden();
}
