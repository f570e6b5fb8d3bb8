import { ChannelStore } from "@/stores/channels/ChannelStore";
import { AutocompleteStore } from "@/stores/drafts/AutocompleteStore";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { ReplyStateStore } from "@/stores/drafts/ReplyStateStore";
import { TypingSender } from "@/stores/drafts/TypingSender";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { ChannelPinsStore } from "@/stores/messages/collections/ChannelPinsStore";
import { LastMessageStore } from "@/stores/messages/collections/LastMessageStore";
import { messageCopyEvents } from "@/stores/messages/collections/MessageCopies";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { SavedMessagesStore } from "@/stores/messages/collections/SavedMessagesStore";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { loadMentionedPeople } from "@/stores/messages/history/messageHistory";
import { MessageReferenceStore } from "@/stores/messages/MessageReferenceStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { MessageReactionsStore } from "@/stores/messages/reactions/MessageReactionsStore";
import { ScheduledMessageEditingStore } from "@/stores/messages/scheduled/ScheduledMessageEditingStore";
import { MessageQueue } from "@/stores/messages/sending/MessageQueue";
import { deleteIfUnwanted } from "@/stores/messages/sending/send";
import { UnsentStore } from "@/stores/messages/sending/UnsentStore";
import { TtsService } from "@/stores/messages/TtsService";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { addToRecount } from "@/stores/readStates/readStateActions";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { SearchHistoryStore } from "@/stores/search/SearchHistoryStore";
import type { Subject } from "../Subject";

export const messages: Subject = {
  accountStores: [
    AutocompleteStore,
    ChannelPinsStore,
    ChannelSearchStore,
    CloudUpload,
    LastMessageStore,
    MessageEditingStore,
    MessageQueue,
    MessageReactionsStore,
    MessageReferenceStore,
    MessageStore,
    RecentMentionsStore,
    ReplyStateStore,
    SavedMessagesStore,
    ScheduledMessageEditingStore,
    TtsService,
    TypingSender,
    TypingStore,
  ],
  deviceStores: [CloudUpload, DraftStore, MessageEditingStore, SearchHistoryStore, UnsentStore],
  events: {
    MESSAGE_CREATE: [
      (data) => GuildMemberStore.handleMessageCreate(data),
      (data) => ChannelStore.handleMessageCreate(data),
      (data) => TypingStore.handleMessageCreate(data),
      (data) => MessageStore.handleMessageCreate(data),
      loadMentionedPeople,
      (data) => LastMessageStore.handleMessageCreate(data),
      (data) => ReadStateStore.handleMessageCreate(data),
      (data) => MessageReferenceStore.handleMessageCreate(data),
      (data) => RecentMentionsStore.handleMessageCreate(data),
      addToRecount,
      () => MessageReferenceStore.sweep(() => MessageStore.getAllLoaded()),
      deleteIfUnwanted,
    ],
    MESSAGE_UPDATE: [
      (data) => MessageStore.handleMessageUpdate(data),
      (data) => messageCopyEvents.handleMessageUpdate(data),
    ],
    MESSAGE_DELETE: [
      (data) => MessageStore.handleMessageDelete(data),
      (data) => LastMessageStore.handleMessageDelete(data),
      ({ channel_id, id }) => ReadStateStore.handleMessagesDelete(channel_id, [id]),
      (data) => MessageEditingStore.handleMessageDelete(data),
      (data) => ReplyStateStore.handleMessageDelete(data),
      (data) => messageCopyEvents.handleMessageDelete(data),
      ({ id }) => SavedMessagesStore.handleMessagesDelete([id]),
      (data) => MessageReferenceStore.handleMessageDelete(data),
    ],
    MESSAGE_DELETE_BULK: [
      (data) => MessageStore.handleMessageDeleteBulk(data),
      (data) => LastMessageStore.handleMessageDeleteBulk(data),
      ({ channel_id, ids }) => ReadStateStore.handleMessagesDelete(channel_id, ids),
      (data) => MessageEditingStore.handleMessageDeleteBulk(data),
      (data) => ReplyStateStore.handleMessageDeleteBulk(data),
      (data) => messageCopyEvents.handleMessageDeleteBulk(data),
      ({ ids }) => SavedMessagesStore.handleMessagesDelete(ids),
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
  },
};
