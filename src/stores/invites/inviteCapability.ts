import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";

export interface InviteCapability {
  canInvite: boolean;
  /** The user may only share the vanity URL, not create an invite. */
  useVanityUrl: boolean;
  vanityUrlCode: string | null;
}

const NO: InviteCapability = { canInvite: false, useVanityUrl: false, vanityUrlCode: null };

/** Whether new members can see the channel. The @everyone role has the guild's id. */
const isForNewcomers = ({ permissionOverwrites, guildId }: ChannelRecord) =>
  !((permissionOverwrites.get(guildId ?? "")?.deny ?? 0n) & Permissions.VIEW_CHANNEL);

export function getInviteCapability(
  channelId: Id | null | undefined,
  guildId: Id | null | undefined,
): InviteCapability {
  const [channel, guild] = [ChannelStore.getChannel(channelId), GuildStore.getGuild(guildId)];
  if (!channel || !guild) return NO;
  if (PermissionStore.can(Permissions.CREATE_INSTANT_INVITE, channel)) return { ...NO, canInvite: true };
  if (!guild.vanityURLCode || !isForNewcomers(channel)) return NO;
  return { canInvite: true, useVanityUrl: true, vanityUrlCode: guild.vanityURLCode };
}

export const canInviteToChannel = (channelId: Id | null | undefined, guildId: Id | null | undefined): boolean =>
  getInviteCapability(channelId, guildId).canInvite;

/**
 * Returns the channel for an invite to the guild: the one last opened there, else the first that allows invites. A
 * channel that new members can't see is used only if there is no other.
 */
export function findInviteChannelId(guildId: Id): Id | undefined {
  const selectedId = SelectedChannelStore.selectedChannelIds.get(guildId);
  const channels = ChannelStore.getListedChannels(guildId)
    .filter((channel) => (channel.isGuildText() || channel.isGuildVoice()) && canInviteToChannel(channel.id, guildId))
    .toSorted((a, b) => Number(b.id === selectedId) - Number(a.id === selectedId));
  return (channels.find(isForNewcomers) ?? channels[0])?.id;
}
