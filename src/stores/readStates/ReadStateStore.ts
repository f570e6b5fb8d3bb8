import { action, observable, reaction } from "mobx";
import { Permissions } from "@/core/api/Permissions";
import { compareSnowflakes, snowflakeToTimestamp, timestampToSnowflake } from "@/core/api/snowflake";
import { RecordMap } from "@/core/util/RecordMap";
import { serverNow } from "@/core/util/serverClock";
import { WindowStore } from "@/core/window/WindowStore";
import type { Channel } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";
import type { Message } from "@/core/wire/messages";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { RouterSync } from "@/router/RouterSync";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { readAddress } from "@/stores/messages/mentions";
import { countsAsMention, isFromOthers } from "@/stores/notifications/attention";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { AckSender, type ReadMark } from "./AckSender";

const DAY = 86_400_000;
/** Debounce time for acks. */
const ACK_DELAY = 3000;

/** How far the user has read a channel. */
export interface ReadState {
  readonly ackMessageId: Id | null;
  readonly unreadCount: number;
  readonly mentionCount: number;
  /** There may be more unread messages than were counted. */
  readonly estimated: boolean;
  /** The user marked a message unread, which suspends automatic acks. */
  readonly isManualAck: boolean;
  /** The position of the "new messages" divider. */
  readonly oldestUnreadMessageId: Id | null;
  /** Keeps the divider in place after an ack, while the user is still in the channel. */
  readonly stickyUnreadMessageId: Id | null;
  /** Milliseconds since 1970, 0 for never. */
  readonly lastPinTimestamp: number;
  readonly ackPinTimestamp: number;
}

const UNKNOWN: ReadState = {
  ackMessageId: null,
  unreadCount: 0,
  mentionCount: 0,
  estimated: false,
  isManualAck: false,
  oldestUnreadMessageId: null,
  stickyUnreadMessageId: null,
  lastPinTimestamp: 0,
  ackPinTimestamp: 0,
};
/** What channel lists show. */
interface Mark {
  readonly hasUnread: boolean;
  readonly mentionCount: number;
}

const NO_MARK: Mark = { hasUnread: false, mentionCount: 0 };
const READ = { unreadCount: 0, mentionCount: 0, estimated: false, oldestUnreadMessageId: null } as const;

export const ReadStateStore = new (class ReadStateStore {
  private readonly states = new RecordMap<Id, ReadState>();
  /** Cached per channel and updated only on change, since most messages don't affect the lists. */
  readonly marks = new RecordMap<Id, Mark>();
  private readonly changed: Id[] = [];
  @observable private accessor changes = 0;
  private readonly acks = new AckSender();

  constructor() {
    for (const source of [this.states, lastMessageIds, ChannelStore, PermissionStore]) {
      source.follow((channelId) => {
        if (this.changed.length === 0) this.changes++;
        if (this.changed.at(-1) !== channelId) this.changed.push(channelId);
      });
    }
    reaction(
      () => this.changes,
      () => this.updateMarks(),
    );
    reaction(
      () => WindowStore.visible,
      () => void this.sendAcks(),
    );
  }

  // ---- reading

  getIfExists(channelId: Id): ReadState | undefined {
    return this.states.get(channelId);
  }

  getChannelIds(): Id[] {
    return [...this.states.keys()];
  }

  lastMessageId(channelId: Id): Id | null {
    return lastMessageIds.get(channelId) ?? null;
  }

  /** What is newer than this is unread. */
  ackMessageId(channelId: Id): Id {
    return this.states.get(channelId)?.ackMessageId ?? getDefaultAckId(ChannelStore.getChannel(channelId)) ?? channelId;
  }

  canTrackUnreads(channelId: Id): boolean {
    return isReadable(ChannelStore.getChannel(channelId));
  }

  /** Whether anything is new there, mentions included. */
  hasUnread(channelId: Id): boolean {
    return (this.marks.get(channelId) ?? NO_MARK).hasUnread;
  }

  getMentionCount(channelId: Id): number {
    return (this.marks.get(channelId) ?? NO_MARK).mentionCount;
  }

  getUnreadCount(channelId: Id): number {
    if (!this.hasUnread(channelId)) return 0;
    const { unreadCount, mentionCount } = this.states.get(channelId) ?? UNKNOWN;
    return Math.max(1, unreadCount, mentionCount);
  }

  private isUnread(channelId: Id): boolean {
    const state = this.states.get(channelId);
    const channel = ChannelStore.getChannel(channelId);
    const ackId = state?.ackMessageId ?? getDefaultAckId(channel) ?? channelId;
    if (compareSnowflakes(this.lastMessageId(channelId), ackId) <= 0) return false;
    // A voice channel's chat is unread only for messages received in this session.
    return this.canBeUnread(channelId) && (!channel?.isGuildVoice() || Boolean(state?.unreadCount));
  }

  /** A guild channel without messages for a week is never unread, unless it was read recently or has mentions. */
  private canBeUnread(channelId: Id): boolean {
    const channel = ChannelStore.getChannel(channelId);
    return (
      isReadable(channel) &&
      (this.hasRecentMessage(channel) ||
        isYounger(this.ackMessageId(channelId), 3 * DAY) ||
        Boolean(this.states.get(channelId)?.mentionCount))
    );
  }

  private hasRecentMessage(channel: ChannelRecord | undefined): boolean {
    return !channel?.guildId || isYounger(this.lastMessageId(channel.id), 7 * DAY);
  }

  @action private updateMarks(): void {
    for (const channelId of new Set(this.changed.splice(0))) {
      const before = this.marks.get(channelId) ?? NO_MARK;
      const count = this.states.get(channelId)?.mentionCount ?? 0;
      const channel = ChannelStore.getChannel(channelId);
      const mentionCount = count && isReadable(channel) && this.hasRecentMessage(channel) ? count : 0;
      const hasUnread = mentionCount > 0 || this.isUnread(channelId);
      if (!hasUnread) this.marks.delete(channelId);
      else if (before.hasUnread !== hasUnread || before.mentionCount !== mentionCount)
        this.marks.set(channelId, { hasUnread, mentionCount });
    }
  }

  getOldestUnreadMessageId(channelId: Id): Id | null {
    return (this.canTrackUnreads(channelId) && this.states.get(channelId)?.oldestUnreadMessageId) || null;
  }

  /** Where the list draws the line above the new messages. */
  getVisualUnreadMessageId(channelId: Id): Id | null {
    const sticky = this.states.get(channelId)?.stickyUnreadMessageId;
    return (this.canTrackUnreads(channelId) && sticky) || this.getOldestUnreadMessageId(channelId);
  }

  hasUnreadPins(channelId: Id): boolean {
    const { lastPinTimestamp, ackPinTimestamp } = this.states.get(channelId) ?? UNKNOWN;
    return lastPinTimestamp > ackPinTimestamp && this.canBeUnread(channelId);
  }

  /** The user is viewing the bottom of the channel, so new messages are acked at once. */
  isAutomaticAckEnabled(channelId: Id): boolean {
    return (
      RouterSync.channelId === channelId &&
      WindowStore.focused &&
      DimensionStore.isAtBottom(channelId) &&
      !MessageStore.getMessages(channelId).hasMoreAfter &&
      !MessageStore.getMessages(channelId).stale &&
      !this.states.get(channelId)?.isManualAck
    );
  }

  // ---- acknowledging

  /** Flushes pending acks. */
  sendAcks(): Promise<void> {
    return this.acks.sendAll();
  }

  /** Acks the channel at once, on an explicit user action. */
  @action ack(channelId: Id): void {
    this.setRead(channelId, { isManualAck: false, stickyUnreadMessageId: null }, this.undoOf(channelId));
  }

  /** Acks many channels with few requests. */
  @action ackMany(channelIds: readonly Id[]): Promise<void> {
    const marks: ReadMark[] = [];
    for (const channelId of channelIds) {
      const ackMessageId = this.lastMessageId(channelId);
      if (!ackMessageId) continue;
      marks.push([channelId, ackMessageId, this.undoOf(channelId)]);
      this.set(channelId, { ...READ, ackMessageId, isManualAck: false, stickyUnreadMessageId: null });
    }
    return this.acks.sendMany(marks);
  }

  /** Acks the channel automatically and keeps the divider. */
  @action handleChannelAckWithStickyUnread({ channelId }: { channelId: Id }): void {
    const state = this.states.get(channelId) ?? UNKNOWN;
    if (state.isManualAck || !this.isUnread(channelId) || !MessageStore.getMessages(channelId).isFresh()) return;
    const stickyUnreadMessageId = state.stickyUnreadMessageId ?? state.oldestUnreadMessageId;
    this.setRead(channelId, { stickyUnreadMessageId });
  }

  private setRead(channelId: Id, changes: Partial<ReadState>, undo?: () => void): void {
    const messageId = this.lastMessageId(channelId);
    const hadMentions = Boolean(this.states.get(channelId)?.mentionCount);
    this.set(channelId, { ...READ, ...changes, ...(messageId && { ackMessageId: messageId }) });
    if (messageId) this.acks.schedule([channelId, messageId, undo], hadMentions || undo ? 0 : ACK_DELAY);
  }

  /** Makes the channel as unread as it is now, with what has come meanwhile. */
  private undoOf(channelId: Id): () => void {
    const before = this.states.get(channelId) ?? UNKNOWN;
    return action(() => {
      const { unreadCount, mentionCount } = this.states.get(channelId) ?? UNKNOWN;
      this.set(channelId, {
        ...before,
        unreadCount: before.unreadCount + unreadCount,
        mentionCount: before.mentionCount + mentionCount,
      });
    });
  }

  @action clearStickyUnread(channelId: Id): void {
    if (this.states.get(channelId)?.stickyUnreadMessageId) this.set(channelId, { stickyUnreadMessageId: null });
  }

  @action handleClearManualAck({ channelId }: { channelId: Id }): void {
    if (this.states.get(channelId)?.isManualAck) this.set(channelId, { isManualAck: false });
  }

  /** Marks the pins as seen. Returns whether the server needs to be told. */
  @action setPinsRead(channelId: Id): boolean {
    if (!this.hasUnreadPins(channelId)) return false;
    this.set(channelId, { ackPinTimestamp: this.states.get(channelId)?.lastPinTimestamp });
    return true;
  }

  /** Recounts unread messages and mentions from the loaded ones. */
  private recount(channelId: Id, changes: Partial<ReadState> = {}): void {
    const ackMessageId = changes.ackMessageId ?? this.ackMessageId(channelId);
    const messages = MessageStore.getMessages(channelId);
    const hasBeginning = messages.reachesBackTo(ackMessageId);
    if (!hasBeginning && !messages.hasPresent()) {
      this.set(channelId, changes);
      return;
    }
    const unread = getLoadedAfter(channelId, ackMessageId);
    const estimated = !hasBeginning || !messages.hasPresent();
    this.set(channelId, {
      unreadCount: unread.filter(({ authorId }) => isFromOthers(authorId)).length,
      ...(!estimated && { mentionCount: unread.filter(countsAsMention).length }),
      oldestUnreadMessageId: unread[0]?.id ?? null,
      estimated,
      ...changes,
    });
  }

  countMentionsAfter(channelId: Id, messageId: Id): number {
    return getLoadedAfter(channelId, messageId).filter(countsAsMention).length;
  }

  private set(channelId: Id, changes: Partial<ReadState>): void {
    this.states.set(channelId, { ...(this.states.get(channelId) ?? UNKNOWN), ...changes });
  }

  // ---- events

  /** Takes the server's read states, then reapplies acks that are still pending. */
  @action handleConnectionOpen({ read_states, guilds, private_channels }: Ready): void {
    const present = read_states.map(({ id, last_message_id, mention_count, last_pin_timestamp }) => {
      const { isManualAck, stickyUnreadMessageId } = this.states.get(id) ?? UNKNOWN;
      const state: Partial<ReadState> = {
        ackMessageId: last_message_id,
        mentionCount: mention_count,
        unreadCount: mention_count,
        estimated: true,
        ackPinTimestamp: toTime(last_pin_timestamp),
        isManualAck,
        stickyUnreadMessageId,
      };
      return { id, state };
    });
    this.states.clear();
    for (const { id, state } of present) this.set(id, state);
    for (const channel of [...private_channels, ...guilds.flatMap((guild) => guild.channels)]) this.setLastPin(channel);
    for (const [channelId, messageId] of this.acks.getAll()) {
      if (compareSnowflakes(messageId, this.ackMessageId(channelId)) > 0)
        this.set(channelId, { ...READ, ackMessageId: messageId });
    }
    void this.sendAcks();
  }

  handleResumed(): void {
    void this.sendAcks();
  }

  @action handleGuildCreate({ channels }: GuildFull): void {
    for (const channel of channels) this.setLastPin(channel);
  }

  private setLastPin({ id, last_pin_timestamp }: Channel): void {
    if (last_pin_timestamp) this.set(id, { lastPinTimestamp: toTime(last_pin_timestamp) });
  }

  /** A private channel that arrives with history starts as read. */
  @action handleChannelCreate(channel: Channel): void {
    this.setLastPin(channel);
    const { id, guild_id, last_message_id } = channel;
    if (!guild_id && last_message_id) this.set(id, { ...READ, ackMessageId: last_message_id });
  }

  /** Whoever joins again has read everything up to then. Must run before `ChannelStore` drops the channels. */
  @action handleGuildDelete({ id, unavailable }: GatewayEvents["GUILD_DELETE"]): void {
    if (unavailable) return;
    for (const channel of ChannelStore.getGuildChannels(id)) {
      this.acks.cancel(channel.id);
      this.forgetChannel(channel.id);
    }
  }

  /** Keeps the read state, because a channel that was only hidden may come back. */
  handleChannelDelete({ id }: Pick<Channel, "id">): void {
    this.acks.cancel(id);
  }

  @action handleMessageCreate(data: Message): void {
    const { id, channel_id: channelId, author } = data;
    if (author.id === AuthenticationStore.currentUserId) {
      this.acks.cancel(channelId);
      this.set(channelId, { ...READ, ackMessageId: id, isManualAck: false, stickyUnreadMessageId: null });
    } else if (this.isAutomaticAckEnabled(channelId)) {
      this.handleChannelAckWithStickyUnread({ channelId });
    } else {
      const state = this.states.get(channelId) ?? UNKNOWN;
      this.set(channelId, {
        unreadCount: state.unreadCount + 1,
        mentionCount: state.mentionCount + (countsAsMention(readAddress(data)) ? 1 : 0),
        oldestUnreadMessageId: state.oldestUnreadMessageId ?? id,
      });
    }
  }

  @action handleMessageDelete({ channel_id }: { channel_id: Id }): void {
    if (MessageStore.getMessages(channel_id).ready) this.recount(channel_id);
  }

  /** A page of history is there: the counts can be made exact. */
  @action handleLoadMessages(channelId: Id): void {
    this.recount(channelId);
  }

  settleAcks(channelId: Id): Promise<void> {
    return this.acks.settle(channelId);
  }

  /** From this or another device. Only a manual ack may move backwards; any other older one is stale. */
  @action handleMessageAck({ channel_id, message_id, mention_count, manual }: GatewayEvents["MESSAGE_ACK"]): void {
    const step = compareSnowflakes(message_id, this.ackMessageId(channel_id));
    if (!manual && step <= 0) {
      if (step === 0 && mention_count !== undefined) this.set(channel_id, { mentionCount: mention_count });
      return;
    }
    this.acks.cancel(channel_id);
    this.recount(channel_id, {
      ackMessageId: message_id,
      mentionCount: mention_count ?? (manual ? this.countMentionsAfter(channel_id, message_id) : 0),
      isManualAck: Boolean(manual),
      stickyUnreadMessageId: null,
    });
  }

  @action handleChannelPinsUpdate({ channel_id, last_pin_timestamp }: GatewayEvents["CHANNEL_PINS_UPDATE"]): void {
    this.set(channel_id, { lastPinTimestamp: toTime(last_pin_timestamp) });
  }

  @action handleChannelPinsAck({ channel_id, last_pin_timestamp }: GatewayEvents["CHANNEL_PINS_ACK"]): void {
    const { lastPinTimestamp } = this.states.get(channel_id) ?? UNKNOWN;
    this.set(channel_id, { ackPinTimestamp: toTime(last_pin_timestamp) || lastPinTimestamp });
  }

  @action forgetChannel(channelId: Id): void {
    this.states.delete(channelId);
  }

  @action reset(): void {
    this.acks.clear();
    this.states.clear();
  }
})();

const READ_HISTORY = Permissions.VIEW_CHANNEL | Permissions.READ_MESSAGE_HISTORY;

const isReadable = (channel: ChannelRecord | undefined): boolean =>
  channel !== undefined && PermissionStore.canIn(channel, READ_HISTORY);

/** Without unsent messages and local notices, which no ack can cover. */
const getLoadedAfter = (channelId: Id, messageId: Id) =>
  MessageStore.getMessages(channelId).allLoaded.filter(
    ({ id, isFromPlatform }) => isFromPlatform && compareSnowflakes(id, messageId) > 0,
  );

const joinIds = new WeakMap<GuildRecord, Id>();

/** The default ack of a guild channel: the time of joining the guild. */
function getDefaultAckId(channel: ChannelRecord | undefined): Id | undefined {
  const guild = GuildStore.getGuild(channel?.guildId);
  if (!guild?.joinedAt) return undefined;
  let id = joinIds.get(guild);
  if (!id) {
    id = timestampToSnowflake(Date.parse(guild.joinedAt));
    joinIds.set(guild, id);
  }
  return id;
}

const toTime = (time: string | null) => (time ? Date.parse(time) : 0);

const isYounger = (id: Id | null | undefined, age: number) =>
  Boolean(id) && snowflakeToTimestamp(id as Id) > serverNow() - age;
