import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { canInviteToChannel } from "@/stores/invites/inviteCapability";
import { NagbarStore } from "@/stores/nagbars/NagbarStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { UserRecord } from "@/stores/users/UserRecord";

export type GuildNagbarType = "staff-only" | "invites-disabled";

/** The notice bars to show above a community's open channel, in order. */
export function chooseGuildNagbars(user: UserRecord, guild: GuildRecord, channelId: Id): GuildNagbarType[] {
  const guildId = guild.id;
  const isPauseRelevant =
    guild.features.has("INVITES_DISABLED") &&
    (user.isClaimed() || !guild.isOwner(user.id)) &&
    (canInviteToChannel(channelId, guildId) || PermissionStore.can(Permissions.MANAGE_GUILD, { guildId })) &&
    !NagbarStore.getInvitesDisabledDismissed(guildId);

  const types: GuildNagbarType[] = [];
  if (user.isStaff() && guild.features.has("UNAVAILABLE_FOR_EVERYONE_BUT_STAFF")) types.push("staff-only");
  if (NagbarStore.applyOverrides("InvitesDisabled", isPauseRelevant)) types.push("invites-disabled");
  return types;
}
