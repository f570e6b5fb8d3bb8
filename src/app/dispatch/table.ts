import { FeatureFlagStore } from "@/core/FeatureFlagStore";
import { LocalPresenceStore } from "@/core/LocalPresenceStore";
import { UserSettingsStore } from "@/core/UserSettingsStore";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import type { EventTable } from "@/gateway/events";
import { SessionManager } from "@/gateway/SessionManager";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MessageEditingStore } from "@/stores/messages/MessageEditingStore";
import { MessageLoader } from "@/stores/messages/MessageLoader";
import { MessageStore } from "@/stores/messages/MessageStore";
import { MobileEditingStore } from "@/stores/messages/MobileEditingStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { UserStore } from "@/stores/users/UserStore";
import { accountStores } from "./accountStores";

/**
 * Who hears which event, in which order. What a store does with it stands in the store.
 *
 * The order that matters is the same everywhere: people, communities, members, channels, permissions; then what
 * builds on them.
 */
export const eventTable: EventTable = {
  SIGNED_OUT: accountStores.map((store) => () => store.reset()),
  CONNECTION_RESUMED: [
    () => LocalPresenceStore.updatePresence(),
    () => ConnectionStore.handleResumed(),
    () => TypingStore.reset(),
    () => ReadStateStore.handleResumed(),
  ],

  READY: [
    ({ user }) => SessionManager.handleReady(user),
    ({ user_settings }) => UserSettingsStore.handleConnectionOpen(user_settings),
    ({ feature_flags }) => FeatureFlagStore.handleConnectionOpen(feature_flags),
    (data) => UserStore.handleConnectionOpen(data),
    (data) => RelationshipStore.handleConnectionOpen(data),
    (data) => GuildAvailabilityStore.handleConnectionOpen(data),
    (data) => GuildStore.handleConnectionOpen(data),
    (data) => GuildMemberStore.handleConnectionOpen(data),
    (data) => ChannelStore.handleConnectionOpen(data),
    () => PermissionStore.rebuildPermissions(),
    (data) => UserGuildSettingsStore.handleConnectionOpen(data),
    (data) => PresenceStore.handleConnectionOpen(data),
    (data) => ReadStateStore.handleConnectionOpen(data),
    () => GuildReadStateStore.handleConnectionOpen(),
    () => TypingStore.reset(),
    () => MessageStore.handleConnectionOpen(),
    () => MessageLoader.handleConnectionOpen(),
    // The views open once all stores are filled.
    () => ConnectionStore.handleReady(),
  ],

  AUTH_SESSION_CHANGE: [(data) => ConnectionStore.handleAuthSessionChange(data)],
  USER_SETTINGS_UPDATE: [(data) => UserSettingsStore.updateUserSettings(data)],
  USER_UPDATE: [(data) => UserStore.handleUserUpdate(data), () => PermissionStore.rebuildPermissions()],

  GUILD_CREATE: [
    (data) => GuildAvailabilityStore.handleGuildCreate(data),
    (data) => GuildStore.handleGuildCreate(data),
    (data) => GuildMemberStore.handleGuildCreate(data),
    (data) => ChannelStore.handleGuildCreate(data),
    ({ id }) => PermissionStore.handleGuild(id),
    (data) => PresenceStore.handleGuildCreate(data),
    (data) => ReadStateStore.handleGuildCreate(data),
    ({ id }) => GuildReadStateStore.updatePlace(id),
    (data) => ConnectionStore.handleGuildCreate(data),
  ],
  GUILD_SYNC: [
    (data) => GuildAvailabilityStore.handleGuildCreate(data),
    (data) => GuildStore.handleGuildCreate(data),
    (data) => GuildMemberStore.handleGuildCreate(data),
    (data) => ChannelStore.handleGuildCreate(data),
    ({ id }) => PermissionStore.handleGuild(id),
    (data) => PresenceStore.handleGuildCreate(data),
    (data) => ReadStateStore.handleGuildCreate(data),
    ({ id }) => GuildReadStateStore.updatePlace(id),
  ],
  GUILD_UPDATE: [(data) => GuildStore.handleGuildUpdate(data), ({ id }) => PermissionStore.handleGuild(id)],
  GUILD_DELETE: [
    (data) => GuildAvailabilityStore.handleGuildDelete(data),
    (data) => PresenceStore.handleGuildDelete(data),
    (data) => PermissionStore.handleGuildDelete(data),
    (data) => ChannelStore.handleGuildDelete(data),
    (data) => GuildMemberStore.handleGuildDelete(data),
    (data) => GuildStore.handleGuildDelete(data),
    (data) => GuildReadStateStore.handleGuildDelete(data),
    () => MessageStore.handleCleanup(),
  ],

  GUILD_MEMBER_ADD: [(data) => GuildMemberStore.handleMemberAdd(data), (data) => PresenceStore.handleMemberAdd(data)],
  GUILD_MEMBER_UPDATE: [
    (data) => GuildMemberStore.handleMemberAdd(data),
    (data) => PermissionStore.handleGuildMemberUpdate(data),
    (data) => GuildReadStateStore.handleGuildMemberUpdate(data),
  ],
  GUILD_MEMBER_REMOVE: [
    (data) => GuildMemberStore.handleMemberRemove(data),
    (data) => PresenceStore.handleMemberRemove(data),
  ],
  GUILD_MEMBERS_CHUNK: [
    (data) => GuildMemberStore.handleMembersChunk(data),
    (data) => PresenceStore.handleMembersChunk(data),
  ],
  GUILD_MEMBER_LIST_UPDATE: [(data) => GuildMemberStore.handleListUpdate(data)],

  GUILD_ROLE_CREATE: [
    (data) => GuildStore.handleGuildRoleCreate(data),
    ({ guild_id }) => PermissionStore.handleGuild(guild_id),
    ({ guild_id }) => GuildReadStateStore.updatePlace(guild_id),
  ],
  GUILD_ROLE_UPDATE: [
    (data) => GuildStore.handleGuildRoleUpdate(data),
    ({ guild_id }) => PermissionStore.handleGuild(guild_id),
    ({ guild_id }) => GuildReadStateStore.updatePlace(guild_id),
  ],
  GUILD_ROLE_UPDATE_BULK: [
    (data) => GuildStore.handleGuildRoleUpdateBulk(data),
    ({ guild_id }) => PermissionStore.handleGuild(guild_id),
    ({ guild_id }) => GuildReadStateStore.updatePlace(guild_id),
  ],
  GUILD_ROLE_DELETE: [
    (data) => GuildStore.handleGuildRoleDelete(data),
    (data) => GuildMemberStore.handleGuildRoleDelete(data),
    (data) => ChannelStore.handleGuildRoleDelete(data),
    ({ guild_id }) => PermissionStore.handleGuild(guild_id),
    ({ guild_id }) => GuildReadStateStore.updatePlace(guild_id),
  ],

  CHANNEL_CREATE: [
    (data) => ChannelStore.handleChannelCreate(data),
    (data) => PermissionStore.handleChannelUpdate(data),
    (data) => ReadStateStore.handleChannelCreate(data),
    (data) => GuildReadStateStore.handleChannelUpdate(data),
  ],
  CHANNEL_UPDATE: [
    (data) => ChannelStore.handleChannelUpdate(data),
    (data) => PermissionStore.handleChannelUpdate(data),
    (data) => GuildReadStateStore.handleChannelUpdate(data),
  ],
  CHANNEL_UPDATE_BULK: [
    (data) => ChannelStore.handleChannelUpdateBulk(data),
    (data) => PermissionStore.handleChannelUpdateBulk(data),
    (data) => GuildReadStateStore.handleChannelUpdateBulk(data),
  ],
  CHANNEL_DELETE: [
    (data) => ChannelStore.handleChannelDelete(data),
    (data) => PermissionStore.handleChannelDelete(data),
    (data) => SelectedChannelStore.handleChannelDelete(data),
    (data) => ReadStateStore.handleChannelDelete(data),
    (data) => GuildReadStateStore.handleChannelUpdate(data),
    () => MessageStore.handleCleanup(),
    (data) => DraftStore.handleChannelDelete(data),
    (data) => ReplyStateStore.handleChannelDelete(data),
    (data) => SlowmodeStore.handleChannelDelete(data),
  ],
  CHANNEL_RECIPIENT_ADD: [(data) => ChannelStore.handleChannelRecipientAdd(data)],
  CHANNEL_RECIPIENT_REMOVE: [(data) => ChannelStore.handleChannelRecipientRemove(data)],
  PASSIVE_UPDATES: [(data) => ChannelStore.handlePassiveUpdates(data)],

  MESSAGE_CREATE: [
    (data) => GuildMemberStore.handleMessageCreate(data),
    (data) => ChannelStore.handleMessageCreate(data),
    (data) => TypingStore.handleMessageCreate(data),
    (data) => MessageStore.handleMessageCreate(data),
    (data) => ReadStateStore.handleMessageCreate(data),
  ],

  PRESENCE_UPDATE: [(data) => PresenceStore.handlePresenceUpdate(data)],
  PRESENCE_UPDATE_BULK: [(data) => PresenceStore.handlePresenceUpdateBulk(data)],

  USER_GUILD_SETTINGS_UPDATE: [(data) => UserGuildSettingsStore.handleUserGuildSettingsUpdate(data)],

  RELATIONSHIP_ADD: [(data) => RelationshipStore.updateRelationship(data)],
  RELATIONSHIP_UPDATE: [(data) => RelationshipStore.updateRelationship(data)],
  RELATIONSHIP_REMOVE: [(data) => RelationshipStore.removeRelationship(data)],

  CHANNEL_PINS_UPDATE: [(data) => ReadStateStore.handleChannelPinsUpdate(data)],

  CHANNEL_PINS_ACK: [(data) => ReadStateStore.handleChannelPinsAck(data)],

  MESSAGE_UPDATE: [(data) => MessageStore.handleMessageUpdate(data)],

  MESSAGE_DELETE: [
    (data) => MessageStore.handleMessageDelete(data),
    (data) => ReadStateStore.handleMessageDelete(data),
    (data) => MessageEditingStore.handleMessageDelete(data),
    (data) => MobileEditingStore.handleMessageDelete(data),
    (data) => ReplyStateStore.handleMessageDelete(data),
  ],

  MESSAGE_DELETE_BULK: [
    (data) => MessageStore.handleMessageDeleteBulk(data),
    (data) => ReadStateStore.handleMessageDelete(data),
    (data) => MessageEditingStore.handleMessageDeleteBulk(data),
    (data) => MobileEditingStore.handleMessageDeleteBulk(data),
    (data) => ReplyStateStore.handleMessageDeleteBulk(data),
  ],

  MESSAGE_ACK: [(data) => ReadStateStore.handleMessageAck(data)],

  MESSAGE_REACTION_ADD: [(data) => MessageStore.handleReactionAdd(data)],

  MESSAGE_REACTION_REMOVE: [(data) => MessageStore.handleReactionRemove(data)],

  MESSAGE_REACTION_REMOVE_ALL: [(data) => MessageStore.handleReactionRemoveAll(data)],

  MESSAGE_REACTION_REMOVE_EMOJI: [(data) => MessageStore.handleReactionRemoveEmoji(data)],

  TYPING_START: [(data) => TypingStore.handleTypingStart(data)],

  CALL_CREATE: [(data) => DimensionStore.handleCallCreate(data)],
};
