import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";

export interface InviteCapability {
  canInvite: boolean;
  /** Only through the vanity URL. */
  useVanityUrl: boolean;
  vanityUrlCode: string | null;
}

const NO: InviteCapability = { canInvite: false, useVanityUrl: false, vanityUrlCode: null };

export function getInviteCapability(
  channelId: Id | null | undefined,
  guildId: Id | null | undefined,
): InviteCapability {
  const [channel, guild] = [ChannelStore.getChannel(channelId), GuildStore.getGuild(guildId)];
  if (!channel || !guild) return NO;
  if (PermissionStore.can(Permissions.CREATE_INSTANT_INVITE, channel)) return { ...NO, canInvite: true };
  // The @everyone role has the guild's id. Users who join by the vanity URL must be able to see the channel.
  const denied = channel.permissionOverwrites.get(guild.id)?.deny ?? 0n;
  if (!guild.vanityURLCode || denied & Permissions.VIEW_CHANNEL) return NO;
  return { canInvite: true, useVanityUrl: true, vanityUrlCode: guild.vanityURLCode };
}

export const canInviteToChannel = (channelId: Id | null | undefined, guildId: Id | null | undefined): boolean =>
  getInviteCapability(channelId, guildId).canInvite;

/** Where an invite to a community leads: to the channel last chosen there, else to the first that one may invite to. */
export function findInviteChannelId(guildId: Id): Id | undefined {
  const ids = ChannelStore.getListedChannels(guildId).flatMap((channel) =>
    channel.isGuildText() || channel.isGuildVoice() ? channel.id : [],
  );
  const selectedId = SelectedChannelStore.selectedChannelIds.get(guildId);
  return [ids.find((id) => id === selectedId), ...ids].find((id) => canInviteToChannel(id, guildId));
}
