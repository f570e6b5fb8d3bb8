import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { computePermissions } from "@/stores/permissions/computePermissions";
import { UserStore } from "@/stores/users/UserStore";
import type { PermissionLock } from "../permissions/permissionRules";
import { getFlags, holds, lockPermission } from "../permissions/permissionRules";
import { getChannelPermissionCategories } from "./getChannelPermissionCategories";
import { getPermissionState, MEMBER_OVERWRITE, ROLE_OVERWRITE, withPermissionState } from "./overwriteState";

/** Why the user can change none of the channel's overwrites. */
export function getOverwritesLockReason(channel: ChannelRecord): string | undefined {
  if (!getChannelActions(channel).canEditAccess) return t`You need Manage Roles to edit these permissions`;
}

/** The rule for each permission of an overwrite. It looks at the saved overwrites, not at pending edits. */
export function getOverwritePermissionLocks(
  guild: GuildRecord,
  channel: ChannelRecord,
  overwriteId: Id,
): (flag: bigint) => PermissionLock {
  const userId = UserStore.currentUserId;
  const forAll = getOverwritesLockReason(channel);
  if (!userId || guild.isOwner(userId)) return () => ({ reason: forAll });

  const own = computePermissions(userId, channel);
  const saved = channel.permissionOverwrites.get(overwriteId);
  const without = saved && new Map([[overwriteId, { allow: 0n, deny: saved.deny }]]);
  const onlyFromThisOverwrite = own & ~computePermissions(userId, channel, { overwrites: without });
  return (flag) =>
    lockPermission(
      forAll ?? (holds(own, flag) ? undefined : t`You cannot grant a permission you don't have in this channel`),
      holds(onlyFromThisOverwrite, flag),
    );
}

/** Why an overwrite can't be replaced, or removed when there is no `next`: that would change a locked permission. */
export function getReplacementLockReason(
  guild: GuildRecord,
  channel: ChannelRecord,
  overwriteId: Id,
  next?: PermissionOverwriteRecord,
): string | undefined {
  const saved = channel.permissionOverwrites.get(overwriteId);
  const getLock = getOverwritePermissionLocks(guild, channel, overwriteId);
  const stateOf = (flag: bigint, overwrite?: PermissionOverwriteRecord) =>
    overwrite ? getPermissionState(flag, overwrite) : "NEUTRAL";
  const reasons = getFlags(getChannelPermissionCategories(channel))
    .filter((flag) => stateOf(flag, saved) !== stateOf(flag, next))
    .map((flag) => getLock(flag).reason);
  return getOverwritesLockReason(channel) ?? reasons.find(Boolean);
}

/** Without these in a channel, nobody can undo there what has taken them away. */
const HOLD = Permissions.VIEW_CHANNEL | Permissions.MANAGE_ROLES;

/** Which rights in the channel the user would lose by these overwrites. */
function findLoss(userId: Id, channel: ChannelRecord, next: ReadonlyMap<Id, PermissionOverwriteRecord>): bigint {
  const overwrites = new Map<Id, Pick<PermissionOverwriteRecord, "allow" | "deny">>(next);
  for (const id of channel.permissionOverwrites.keys()) if (!next.has(id)) overwrites.set(id, { allow: 0n, deny: 0n });
  const after = computePermissions(userId, channel, { overwrites });
  return computePermissions(userId, channel) & ~after;
}

/**
 * The overwrites to save, with some that keep what the user would lose by them. A moderator who hides the channel from
 * @everyone, or lets nobody write there, could not undo that: nobody changes a permission that they lack.
 */
export function keepOwnAccess(
  channel: ChannelRecord,
  overwrites: readonly PermissionOverwriteRecord[],
): readonly PermissionOverwriteRecord[] {
  const userId = UserStore.currentUserId;
  const next = new Map(overwrites.map((overwrite) => [overwrite.id, overwrite]));
  const loss = userId ? findLoss(userId, channel, next) : 0n;
  if (!userId || !loss) return overwrites;
  function allow(id: Id, type: Overwrite["type"], rights: bigint) {
    const overwrite = next.get(id) ?? new PermissionOverwriteRecord(id, type, 0n, 0n);
    if (rights) next.set(id, withPermissionState(overwrite, rights, "ALLOW"));
  }
  // An overwrite of their own would outlast the roles that make them a moderator. These keep what they gave, but nothing
  // that another role denies: what one allows counts for all who have it.
  const denied = overwrites.reduce(
    (set, { id, type, deny }) => (type === ROLE_OVERWRITE && id !== channel.guildId ? set | deny : set),
    0n,
  );
  for (const { id, permissions } of GuildMemberStore.getMember(channel.guildId, userId)?.getSortedRoles() ?? []) {
    const held = computePermissions(channel.guildId ?? "", channel, { roleIds: [id] }) & ~denied;
    const gives = permissions | (next.get(id)?.allow ?? 0n);
    if (holds(held & gives, Permissions.MANAGE_ROLES)) allow(id, ROLE_OVERWRITE, loss & held);
  }
  allow(userId, MEMBER_OVERWRITE, findLoss(userId, channel, next));
  return [...next.values()];
}

/** Why the channel can't take over its category's overwrites. */
export function getSyncLockReason(
  guild: GuildRecord,
  channel: ChannelRecord,
  category: Pick<ChannelRecord, "permissionOverwrites">,
) {
  const userId = UserStore.currentUserId;
  if (userId && findLoss(userId, channel, category.permissionOverwrites) & HOLD)
    return t`You would lose this channel, as you can't see or manage the category`;
  const ids = new Set([...channel.permissionOverwrites.keys(), ...category.permissionOverwrites.keys()]);
  return [...ids]
    .map((id) => getReplacementLockReason(guild, channel, id, category.permissionOverwrites.get(id)))
    .find(Boolean);
}
