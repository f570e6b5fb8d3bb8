import { action } from "mobx";
import { ALL_PERMISSIONS, Permissions } from "@/core/api/Permissions";
import { RecordMap } from "@/core/util/RecordMap";
import type { Channel } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserStore } from "@/stores/users/UserStore";
import { computePermissions } from "./computePermissions";
import { canManageTarget } from "./roleOrder";

type Place = GuildRecord | ChannelRecord | { channelId: Id } | { guildId: Id };

/** The current user's permissions per guild and channel. */
export const PermissionStore = new (class PermissionStore {
  private readonly guildPermissions = new RecordMap<Id, bigint>();
  private readonly channelPermissions = new RecordMap<Id, bigint>();

  /** Calls the listener for each channel whose permissions change. */
  follow(listener: (channelId: Id) => void): void {
    this.channelPermissions.follow(listener);
  }

  /** Calls the listener for each known channel whose message history the user gains the permission to read. */
  followHistoryAccess(listener: (channelId: Id) => void): void {
    this.channelPermissions.follow((channelId, former = ALL_PERMISSIONS) => {
      const gained = this.getChannelPermissions(channelId) & ~former;
      if (gained & Permissions.READ_MESSAGE_HISTORY) listener(channelId);
    });
  }

  getGuildPermissions(guildId: Id): bigint {
    return this.guildPermissions.get(guildId) ?? 0n;
  }

  getChannelPermissions(channelId: Id): bigint {
    return this.channelPermissions.get(channelId) ?? 0n;
  }

  /** Whether the user has all of the given permissions in a place. Always false in private channels, see `canIn`. */
  can(permissions: bigint, place: Place): boolean {
    return (this.permissionsIn(place) & permissions) === permissions;
  }

  /** Like `can`, but private channels allow everything. For moderation use `can`. */
  canIn(channel: ChannelRecord, permissions: bigint): boolean {
    return channel.isPrivate() || this.can(permissions, channel);
  }

  /** Whether the user has the permissions and outranks the other member. */
  canManageUser(permissions: bigint, userId: Id, guild: GuildRecord): boolean {
    const ownId = UserStore.currentUserId;
    return (
      ownId !== null && !guild.isOwner(userId) && this.can(permissions, guild) && canManageTarget(guild, ownId, userId)
    );
  }

  /** Recomputes everything, for a new session or a change of the current user. */
  @action rebuildPermissions(): void {
    this.reset();
    for (const id of GuildStore.getGuildIds()) this.handleGuild(id);
  }

  /** Recomputes one guild, after a change of its roles, its owner or the user's roles in it. */
  @action handleGuild(guildId: Id): void {
    const userId = UserStore.currentUserId;
    const guild = GuildStore.getGuild(guildId);
    if (!userId || !guild) return;
    const inGuild = computePermissions(userId, guild);
    this.guildPermissions.set(guildId, inGuild);
    for (const channel of ChannelStore.getGuildChannels(guildId)) {
      const isPlain = channel.permissionOverwrites.size === 0;
      this.channelPermissions.set(channel.id, isPlain ? inGuild : computePermissions(userId, channel));
    }
  }

  /** Must run before `ChannelStore` drops the guild's channels. */
  @action handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    this.guildPermissions.delete(id);
    for (const channel of ChannelStore.getGuildChannels(id)) this.channelPermissions.delete(channel.id);
  }

  @action handleGuildMemberUpdate({ guild_id, user }: GatewayEvents["GUILD_MEMBER_UPDATE"]): void {
    if (user.id === UserStore.currentUserId) this.handleGuild(guild_id);
  }

  @action handleChannelUpdate({ id }: Pick<Channel, "id">): void {
    const userId = UserStore.currentUserId;
    const channel = ChannelStore.getChannel(id);
    if (userId && channel) this.channelPermissions.set(id, computePermissions(userId, channel));
  }

  @action handleChannelUpdateBulk({ channels }: GatewayEvents["CHANNEL_UPDATE_BULK"]): void {
    for (const channel of channels) this.handleChannelUpdate(channel);
  }

  @action handleChannelDelete({ id }: Pick<Channel, "id">): void {
    this.channelPermissions.delete(id);
  }

  @action reset(): void {
    this.guildPermissions.clear();
    this.channelPermissions.clear();
  }

  private permissionsIn(place: Place): bigint {
    if (place instanceof GuildRecord) return this.getGuildPermissions(place.id);
    if (place instanceof ChannelRecord) return this.getChannelPermissions(place.id);
    return "channelId" in place ? this.getChannelPermissions(place.channelId) : this.getGuildPermissions(place.guildId);
  }
})();
