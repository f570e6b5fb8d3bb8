import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { LocalPresenceStore } from "@/core/settings/LocalPresenceStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { GuildFull, Id } from "@/core/wire";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import type { EventTable } from "@/gateway/events";
import { SessionManager } from "@/gateway/SessionManager";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserPinnedDMStore } from "@/stores/channels/UserPinnedDMStore";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { GuildStickerStore } from "@/stores/expressions/GuildStickerStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { MemberSubscriptionStore } from "@/stores/members/MemberSubscriptionStore";
import { ChannelPinsStore } from "@/stores/messages/collections/ChannelPinsStore";
import { messageCopyEvents } from "@/stores/messages/collections/MessageCopies";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { MessageLoader } from "@/stores/messages/history/MessageLoader";
import { MessageReactionsStore } from "@/stores/messages/reactions/MessageReactionsStore";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { MobileEditingStore } from "@/stores/messages/editing/MobileEditingStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { followGuildDefaults, sendUnsavedSettings } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { UserNoteStore } from "@/stores/users/UserNoteStore";
import { UserStore } from "@/stores/users/UserStore";
import { LayerManager } from "@/uikit/layers/LayerManager";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { accountStores } from "./accountStores";
import { fillInGuild, fillInReady } from "./fillIn";

/** A community with all that is in it: joined, back after an outage, or brought up to date. */
const guildArrives: ((data: GuildFull) => void)[] = [
  fillInGuild,
  (data) => GuildAvailabilityStore.handleGuildCreate(data),
  (data) => GuildStore.handleGuildCreate(data),
  (data) => GuildMemberStore.handleGuildCreate(data),
  (data) => EmojiStore.handleGuildCreate(data),
  (data) => GuildStickerStore.handleGuildCreate(data),
  (data) => ChannelStore.handleGuildCreate(data),
  ({ id }) => PermissionStore.handleGuild(id),
  (data) => PresenceStore.handleGuildCreate(data),
  (data) => MemberSidebarStore.handleGuildCreate(data),
  (data) => ReadStateStore.handleGuildCreate(data),
];

/** Who follows what the user may do in a community, once its roles have changed. */
const rightsChange = ({ guild_id }: { guild_id: Id }) => PermissionStore.handleGuild(guild_id);

/**
 * Who hears which event, in which order. What a store does with it stands in the store.
 *
 * The order that matters is the same everywhere: people, communities, members, channels, permissions; then what
 * builds on them.
 */
export const eventTable: EventTable = {
  // ---- the session

  SIGNED_OUT: [
    () => LayerManager.closeAll(),
    () => ModalStore.popAll(),
    ...accountStores.map((store) => () => store.reset()),
  ],
  CONNECTION_FAILED: [() => MessageStore.handleConnectionFailed()],
  CONNECTION_RESUMED: [
    () => LocalPresenceStore.updatePresence(),
    () => ConnectionStore.handleResumed(),
    () => TypingStore.reset(),
    () => ReadStateStore.handleResumed(),
    () => void sendUnsavedSettings(),
    () => MessageStore.handleResumed(),
    () => MessageLoader.handleResumed(),
  ],
  AUTH_SESSION_CHANGE: [(data) => ConnectionStore.handleAuthSessionChange(data)],

  READY: [
    fillInReady,
    ({ user }) => SessionManager.handleReady(user),
    ({ user_settings }) => UserSettingsStore.handleConnectionOpen(user_settings),
    () => LocalPresenceStore.updatePresence(),
    ({ feature_flags }) => FeatureFlagStore.handleConnectionOpen(feature_flags),
    (data) => UserStore.handleConnectionOpen(data),
    (data) => UserNoteStore.handleConnectionOpen(data),
    (data) => RelationshipStore.handleConnectionOpen(data),
    (data) => GuildAvailabilityStore.handleConnectionOpen(data),
    (data) => GuildStore.handleConnectionOpen(data),
    (data) => GuildMemberStore.handleConnectionOpen(data),
    (data) => EmojiStore.handleConnectionOpen(data),
    (data) => GuildStickerStore.handleConnectionOpen(data),
    (data) => ChannelStore.handleConnectionOpen(data),
    ({ pinned_dms }) => UserPinnedDMStore.setPinnedDMs(pinned_dms),
    () => PermissionStore.rebuildPermissions(),
    (data) => UserGuildSettingsStore.handleConnectionOpen(data),
    () => void sendUnsavedSettings(),
    () => followGuildDefaults(),
    (data) => PresenceStore.handleConnectionOpen(data),
    () => MemberSidebarStore.handleConnectionOpen(),
    () => MemberSubscriptionStore.handleConnectionOpen(),
    (data) => ReadStateStore.handleConnectionOpen(data),
    () => TypingStore.reset(),
    () => MessageReactionsStore.reset(),
    () => ChannelPinsStore.handleConnectionOpen(),
    () => RecentMentionsStore.handleConnectionOpen(),
    () => SavedMessagesStore.handleConnectionOpen(),
    () => MessageStore.handleConnectionOpen(),
    () => MessageLoader.handleConnectionOpen(),
    // The views open once all stores are filled.
    () => ConnectionStore.handleReady(),
  ],

  // ---- the user's own account

  USER_UPDATE: [(data) => UserStore.handleUserUpdate(data), () => PermissionStore.rebuildPermissions()],
  USER_SETTINGS_UPDATE: [(data) => UserSettingsStore.updateUserSettings(data)],
  USER_GUILD_SETTINGS_UPDATE: [(data) => UserGuildSettingsStore.handleUserGuildSettingsUpdate(data)],
  USER_PINNED_DMS_UPDATE: [(data) => UserPinnedDMStore.setPinnedDMs(data)],
  USER_NOTE_UPDATE: [(data) => UserNoteStore.handleNoteUpdate(data)],

  // ---- other people

  RELATIONSHIP_ADD: [(data) => RelationshipStore.updateRelationship(data)],
  RELATIONSHIP_UPDATE: [(data) => RelationshipStore.updateRelationship(data)],
  RELATIONSHIP_REMOVE: [(data) => RelationshipStore.removeRelationship(data)],
  PRESENCE_UPDATE: [(data) => PresenceStore.handlePresenceUpdate(data)],
  PRESENCE_UPDATE_BULK: [(data) => PresenceStore.handlePresenceUpdateBulk(data)],
  TYPING_START: [(data) => TypingStore.handleTypingStart(data)],

  // ---- communities

  GUILD_CREATE: [
    ...guildArrives,
    (data) => ConnectionStore.handleGuildCreate(data),
    () => MessageLoader.handleGuildCreate(),
  ],
  GUILD_SYNC: guildArrives,
  GUILD_UPDATE: [
    (data) => GuildStore.handleGuildUpdate(data),
    (data) => EmojiStore.handleGuildCreate(data),
    (data) => GuildStickerStore.handleGuildCreate(data),
    ({ id }) => PermissionStore.handleGuild(id),
  ],
  GUILD_DELETE: [
    (data) => GuildAvailabilityStore.handleGuildDelete(data),
    (data) => PresenceStore.handleGuildDelete(data),
    (data) => PermissionStore.handleGuildDelete(data),
    (data) => ChannelStore.handleGuildDelete(data),
    (data) => GuildMemberStore.handleGuildDelete(data),
    (data) => EmojiStore.handleGuildDelete(data),
    (data) => GuildStickerStore.handleGuildDelete(data),
    (data) => GuildStore.handleGuildDelete(data),
    (data) => MemberSidebarStore.handleGuildDelete(data),
    () => MessageStore.handleCleanup(),
    (data) => SelectedGuildStore.handleGuildDelete(data),
  ],
  GUILD_EMOJIS_UPDATE: [(data) => EmojiStore.handleGuildEmojisUpdate(data)],
  GUILD_STICKERS_UPDATE: [(data) => GuildStickerStore.handleGuildStickersUpdate(data)],

  GUILD_ROLE_CREATE: [(data) => GuildStore.handleGuildRoleCreate(data), rightsChange],
  GUILD_ROLE_UPDATE: [(data) => GuildStore.handleGuildRoleUpdate(data), rightsChange],
  GUILD_ROLE_UPDATE_BULK: [(data) => GuildStore.handleGuildRoleUpdateBulk(data), rightsChange],
  GUILD_ROLE_DELETE: [
    (data) => GuildStore.handleGuildRoleDelete(data),
    (data) => GuildMemberStore.handleGuildRoleDelete(data),
    (data) => ChannelStore.handleGuildRoleDelete(data),
    rightsChange,
  ],

  // ---- their members

  GUILD_MEMBER_ADD: [(data) => GuildMemberStore.handleMemberAdd(data), (data) => PresenceStore.handleMemberAdd(data)],
  GUILD_MEMBER_UPDATE: [
    (data) => GuildMemberStore.handleMemberAdd(data),
    (data) => PermissionStore.handleGuildMemberUpdate(data),
  ],
  GUILD_MEMBER_REMOVE: [
    (data) => GuildMemberStore.handleMemberRemove(data),
    (data) => PresenceStore.handleMemberRemove(data),
  ],
  GUILD_MEMBERS_CHUNK: [
    (data) => GuildMemberStore.handleMembersChunk(data),
    (data) => PresenceStore.handleMembersChunk(data),
  ],
  GUILD_MEMBER_LIST_UPDATE: [
    (data) => GuildMemberStore.handleListUpdate(data),
    (data) => PresenceStore.handleListUpdate(data),
    (data) => MemberSidebarStore.handleListUpdate(data),
  ],

  // ---- channels

  CHANNEL_CREATE: [
    (data) => ChannelStore.handleChannelCreate(data),
    (data) => PermissionStore.handleChannelUpdate(data),
    (data) => ReadStateStore.handleChannelCreate(data),
  ],
  CHANNEL_UPDATE: [
    (data) => ChannelStore.handleChannelUpdate(data),
    (data) => PermissionStore.handleChannelUpdate(data),
  ],
  CHANNEL_UPDATE_BULK: [
    (data) => ChannelStore.handleChannelUpdateBulk(data),
    (data) => PermissionStore.handleChannelUpdateBulk(data),
  ],
  CHANNEL_DELETE: [
    (data) => ChannelStore.handleChannelDelete(data),
    (data) => PermissionStore.handleChannelDelete(data),
    (data) => ReadStateStore.handleChannelDelete(data),
    () => MessageStore.handleCleanup(),
    (data) => DraftStore.handleChannelDelete(data),
    (data) => ReplyStateStore.handleChannelDelete(data),
    (data) => SlowmodeStore.handleChannelDelete(data),
    (data) => SelectedChannelStore.handleChannelDelete(data),
    (data) => ChannelPinsStore.handleChannelDelete(data),
    (data) => SavedMessagesStore.handleChannelDelete(data),
  ],
  CHANNEL_RECIPIENT_ADD: [(data) => ChannelStore.handleChannelRecipientAdd(data)],
  CHANNEL_RECIPIENT_REMOVE: [
    (data) => ChannelStore.handleChannelRecipientRemove(data),
    (data) => SelectedChannelStore.handleChannelRecipientRemove(data),
  ],
  CHANNEL_PINS_UPDATE: [
    (data) => ReadStateStore.handleChannelPinsUpdate(data),
    (data) => ChannelPinsStore.handleChannelPinsUpdate(data),
  ],
  CHANNEL_PINS_ACK: [(data) => ReadStateStore.handleChannelPinsAck(data)],
  PASSIVE_UPDATES: [(data) => ChannelStore.handlePassiveUpdates(data)],
  CALL_CREATE: [(data) => DimensionStore.handleCallCreate(data)],

  // ---- messages

  MESSAGE_CREATE: [
    (data) => GuildMemberStore.handleMessageCreate(data),
    (data) => ChannelStore.handleMessageCreate(data),
    (data) => TypingStore.handleMessageCreate(data),
    (data) => MessageStore.handleMessageCreate(data),
    (data) => ReadStateStore.handleMessageCreate(data),
    (data) => MessageReferenceStore.handleMessageCreate(data),
    (data) => RecentMentionsStore.handleMessageCreate(data),
  ],
  MESSAGE_UPDATE: [
    (data) => MessageStore.handleMessageUpdate(data),
    (data) => messageCopyEvents.handleMessageUpdate(data),
  ],
  MESSAGE_DELETE: [
    (data) => MessageStore.handleMessageDelete(data),
    (data) => ReadStateStore.handleMessageDelete(data),
    (data) => MessageEditingStore.handleMessageDelete(data),
    (data) => MobileEditingStore.handleMessageDelete(data),
    (data) => ReplyStateStore.handleMessageDelete(data),
    (data) => messageCopyEvents.handleMessageDelete(data),
    (data) => MessageReferenceStore.handleMessageDelete(data),
  ],
  MESSAGE_DELETE_BULK: [
    (data) => MessageStore.handleMessageDeleteBulk(data),
    (data) => ReadStateStore.handleMessageDelete(data),
    (data) => MessageEditingStore.handleMessageDeleteBulk(data),
    (data) => MobileEditingStore.handleMessageDeleteBulk(data),
    (data) => ReplyStateStore.handleMessageDeleteBulk(data),
    (data) => messageCopyEvents.handleMessageDeleteBulk(data),
    (data) => MessageReferenceStore.handleMessageDeleteBulk(data),
  ],
  MESSAGE_ACK: [(data) => ReadStateStore.handleMessageAck(data)],
  MESSAGE_REACTION_ADD: [
    (data) => MessageStore.handleReactionAdd(data),
    (data) => messageCopyEvents.handleReactionAdd(data),
    (data) => MessageReactionsStore.handleReactionAdd(data),
  ],
  MESSAGE_REACTION_REMOVE: [
    (data) => MessageStore.handleReactionRemove(data),
    (data) => messageCopyEvents.handleReactionRemove(data),
    (data) => MessageReactionsStore.handleReactionRemove(data),
  ],
  MESSAGE_REACTION_REMOVE_ALL: [
    (data) => MessageStore.handleReactionRemoveAll(data),
    (data) => messageCopyEvents.handleReactionRemoveAll(data),
    (data) => MessageReactionsStore.handleReactionRemoveAll(data),
  ],
  MESSAGE_REACTION_REMOVE_EMOJI: [
    (data) => MessageStore.handleReactionRemoveEmoji(data),
    (data) => messageCopyEvents.handleReactionRemoveEmoji(data),
    (data) => MessageReactionsStore.handleReactionRemoveEmoji(data),
  ],
  RECENT_MENTION_DELETE: [(data) => RecentMentionsStore.handleRecentMentionDelete(data)],
  SAVED_MESSAGE_CREATE: [(data) => SavedMessagesStore.handleSavedMessageCreate(data)],
  SAVED_MESSAGE_DELETE: [(data) => SavedMessagesStore.handleSavedMessageDelete(data)],
};
