import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { SudoPromptStore } from "@/gateway/SudoPromptStore";
import { SudoTokenStore } from "@/gateway/SudoTokenStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { UserPinnedDMStore } from "@/stores/channels/UserPinnedDMStore";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";
import { TypingSender } from "@/stores/drafts/TypingSender";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { GuildStickerStore } from "@/stores/expressions/GuildStickerStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSearchStore } from "@/stores/members/MemberSearchStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { MemberSubscriptionStore } from "@/stores/members/MemberSubscriptionStore";
import { ChannelPinsStore } from "@/stores/messages/collections/ChannelPinsStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { MessageQueue } from "@/stores/messages/sending/MessageQueue";
import { MessageReactionsStore } from "@/stores/messages/reactions/MessageReactionsStore";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { MobileEditingStore } from "@/stores/messages/editing/MobileEditingStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";
import { UserNoteStore } from "@/stores/users/UserNoteStore";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import { UserStore } from "@/stores/users/UserStore";
import { LocationStore } from "../routing/LocationStore";

/** Every store that holds an account's data. They are emptied when the account changes. */
export const accountStores: readonly { reset(): void }[] = [
  ChannelPinsStore,
  ChannelStore,
  CloudUpload,
  DimensionStore,
  DraftStore,
  EmojiStore,
  FeatureFlagStore,
  GuildAvailabilityStore,
  GuildMemberStore,
  GuildReadStateStore,
  GuildStickerStore,
  GuildStore,
  LocationStore,
  MemberSearchStore,
  MemberSidebarStore,
  MemberSubscriptionStore,
  MessageEditingStore,
  MessageQueue,
  MessageReactionsStore,
  MessageReferenceStore,
  MessageStore,
  MobileEditingStore,
  NSFWGateStore,
  PermissionStore,
  PresenceStore,
  ReadStateStore,
  RecentMentionsStore,
  RelationshipStore,
  ReplyStateStore,
  SavedMessagesStore,
  SelectedChannelStore,
  SelectedGuildStore,
  SlowmodeStore,
  SudoPromptStore,
  SudoTokenStore,
  TypingSender,
  TypingStore,
  UserGuildSettingsStore,
  UserNoteStore,
  UserPinnedDMStore,
  UserProfileStore,
  UserSettingsStore,
  UserStore,
];
