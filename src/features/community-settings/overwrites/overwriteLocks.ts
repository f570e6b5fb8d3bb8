import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { computePermissions } from "@/stores/permissions/computePermissions";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import type { PermissionLock } from "../permissions/permissionRules";
import { holds, lockPermission } from "../permissions/permissionRules";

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
