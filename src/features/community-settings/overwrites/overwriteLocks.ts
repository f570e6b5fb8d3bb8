import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { computePermissions } from "@/stores/permissions/computePermissions";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import type { PermissionLock } from "../permissions/permissionRules";
import { getFlags, holds, lockPermission } from "../permissions/permissionRules";
import { getChannelPermissionCategories } from "./getChannelPermissionCategories";
import { getPermissionState } from "./overwriteState";

/** Why the user can change no overwrite in the community. */
export function getOverwritesLockReason(guildId: Id): string | undefined {
  if (!PermissionStore.can(Permissions.MANAGE_CHANNELS, { guildId }))
    return t`You need Manage Channels to edit these permissions`;
  if (!PermissionStore.can(Permissions.MANAGE_ROLES, { guildId }))
    return t`You need Manage Roles to edit these permissions`;
}

/** The rule for each permission of an overwrite. It looks at the saved overwrites, not at pending edits. */
export function getOverwritePermissionLocks(
  guild: GuildRecord,
  channel: ChannelRecord,
  overwriteId: Id,
): (flag: bigint) => PermissionLock {
  const userId = UserStore.currentUser?.id;
  const forAll = getOverwritesLockReason(guild.id);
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
  return getOverwritesLockReason(guild.id) ?? reasons.find(Boolean);
}

/** Why the channel can't take over its category's overwrites. */
export function getSyncLockReason(
  guild: GuildRecord,
  channel: ChannelRecord,
  category: Pick<ChannelRecord, "permissionOverwrites">,
) {
  const ids = new Set([...channel.permissionOverwrites.keys(), ...category.permissionOverwrites.keys()]);
  return [...ids]
    .map((id) => getReplacementLockReason(guild, channel, id, category.permissionOverwrites.get(id)))
    .find(Boolean);
}
