import { action, observable, observableRef, reaction } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import { persistStore } from "@/core/storage/persistStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { countsAsMention, isAnnounced } from "@/stores/notifications/attention";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { ReadingStore } from "@/stores/readStates/ReadingStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { type MessageRecord, receiveMessage, receiveMessages } from "../MessageRecord";
import { MessageReferenceStore } from "../MessageReferenceStore";
import { isMentioned, readAddress } from "../mentions";
import { MentionToastQueue } from "./MentionToastQueue";
import { MessageCopies } from "./MessageCopies";

export interface MentionFilters {
  includeEveryone: boolean;
  includeRoles: boolean;
  includeGuilds: boolean;
}

/** Beyond so many, a new mention pushes the oldest out; it can be fetched again. */
const MAX_KEPT = 200;

/** Whether a message's channel can still be opened and is not behind the age gate, and nobody blocked wrote it. */
function isMessageAccessible({ channelId, authorId }: MessageRecord): boolean {
  if (RelationshipStore.isBlocked(authorId)) return false;
  const channel = ChannelStore.getChannel(channelId);
  if (!channel || NSFWGateStore.shouldShowGate(channelId)) return false;
  if (channel.isPrivate()) return !channel.isGroupDM() || channel.recipientIds.length > 0;
  return (channel.isGuildText() || channel.isGuildVoice()) && GuildStore.getGuild(channel.guildId) !== undefined;
}

/** Recent messages that mention the user, newest first. */
export const RecentMentionsStore = new (class RecentMentionsStore {
  @observableRef accessor filters: MentionFilters = { includeEveryone: true, includeRoles: true, includeGuilds: true };
  /** The first page for these filters is loaded. */
  @observable accessor fetched = false;
  @observable accessor hasMore = true;
  @observable accessor isLoadingMore = false;
  @observableRef private accessor ids: readonly Id[] = [];
  @observable accessor hasError = false;
  private readonly messages = new MessageCopies();
  /** What came and went while the last page was on its way, which that page may not know. */
  private arrived: Id[] = [];
  private readonly removed = new Set<Id>();

  constructor() {
    persistStore(this, "RecentMentionsStore", ["filters"]);
    reaction(
      () => this.filters,
      () => this.handleFiltersChange(),
    );
    PermissionStore.followHistory(() => this.handleConnectionOpen());
  }

  get recentMentions(): readonly MessageRecord[] {
    return this.messages.getAll(this.ids).filter(isMessageAccessible);
  }

  get oldestId(): Id | undefined {
    return this.ids.at(-1);
  }

  @action updateFilters(filters: Partial<MentionFilters>): void {
    this.filters = { ...this.filters, ...filters };
  }

  @action private handleFiltersChange(): void {
    this.hasError = false;
    this.fetched = false;
    this.isLoadingMore = false;
  }

  @action handleFetchPending(): void {
    this.isLoadingMore = true;
    this.hasError = false;
    this.arrived = [];
    this.removed.clear();
  }

  /** The first page replaces the list, later ones are appended. */
  @action handleFetchSuccess(messages: readonly Message[], pageSize: number): void {
    this.messages.keep(receiveMessages(messages));
    MessageReferenceStore.handleMessages(messages);
    const ids = messages.map(({ id }) => id);
    const merged = new Set([...(this.fetched ? this.ids : this.arrived), ...ids]);
    this.ids = [...merged].filter((id) => !this.removed.has(id));
    this.fetched = true;
    this.hasMore = messages.length === pageSize;
    this.isLoadingMore = false;
  }

  @action handleFetchError(): void {
    this.hasError = true;
    this.isLoadingMore = false;
  }

  @action handleMessageCreate(data: Message): void {
    if (data.author.id === UserStore.currentUserId || !isMentioned(readAddress(data))) return;
    const message = receiveMessage(data);
    this.messages.keep([message]);
    this.ids = [...new Set([message.id, ...this.ids])];
    // The page on its way goes on from the oldest one.
    if (this.isLoadingMore) this.arrived.unshift(message.id);
    else if (this.ids.length > MAX_KEPT) this.dropOldest();
    // They show in do-not-disturb as well, which only silences sounds and notifications.
    if (!MobileLayoutStore.enabled || ReadingStore.openChannelId === message.channelId) return;
    if (isAnnounced(data) && countsAsMention(message)) MentionToastQueue.enqueue(message);
  }

  private dropOldest(): void {
    this.messages.remove(this.ids.slice(-1));
    this.ids = this.ids.slice(0, -1);
    this.hasMore = true;
  }

  @action remove(messageId: Id): void {
    this.ids = this.ids.filter((id) => id !== messageId);
    if (this.isLoadingMore) this.removed.add(messageId);
  }

  /** Rolls back a removal that failed. */
  @action restore(messageId: Id): void {
    this.removed.delete(messageId);
    this.ids = [...this.ids, messageId].sort((a, b) => compareSnowflakes(b, a));
  }

  handleRecentMentionDelete({ message_id }: GatewayEvents["RECENT_MENTION_DELETE"]): void {
    this.remove(message_id);
  }

  /** A new session may have missed mentions, so the list is reset as for new filters. */
  handleConnectionOpen(): void {
    this.updateFilters({});
  }

  @action reset(): void {
    this.fetched = false;
    this.hasMore = true;
    this.isLoadingMore = false;
    this.ids = [];
    this.hasError = false;
    this.arrived = [];
    this.removed.clear();
    this.messages.clear();
  }
})();
