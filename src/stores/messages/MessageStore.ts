import { action, actionBound, observableRef, reaction } from "mobx";
import { MESSAGE_PAGE_SIZE, MessageState } from "@/core/api/constants";
import { compareSnowflakes } from "@/core/api/snowflake";
import { RecordMap } from "@/core/util/RecordMap";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, ReactionEvent } from "@/core/wire/events";
import type { Message, MessageUpdate } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { lastMessageIds } from "@/stores/channels/lastMessageIds";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { UserStore } from "@/stores/users/UserStore";
import { ChannelMessages, type LoadSide, type MessageJump } from "./history/ChannelMessages";
import { type MessageData, MessageRecord, receiveMessage, receiveMessages } from "./MessageRecord";
import { createNonce } from "./sending/localMessages";
import { UnsentStore } from "./sending/UnsentStore";

const MAX_OPENED = 50;

type Change = (messages: ChannelMessages) => ChannelMessages;

/** A fetch in flight. */
export interface MessageLoad {
  readonly channelId: Id;
  readonly side?: LoadSide;
  jump?: MessageJump;
  /** The channel's messages when the load began. */
  readonly base: ChannelMessages;
  /** Changes since the load began. They are replayed on the loaded page, which may be older. */
  readonly missed: Change[];
  /** Messages whose reactions changed since the load began. Refetched, as the page may include the change or not. */
  readonly reacted: Set<Id>;
}

/** The server's answer to a load. */
interface LoadedPage {
  /** The newest first. */
  messages: readonly Message[];
  hasMoreBefore: boolean;
  hasMoreAfter: boolean;
  /** The page was fetched before READY, so its users may be older than those in READY. */
  isEarly?: boolean;
}

const isOwnUserMessage = (message: MessageRecord) => message.isUserMessage() && message.isCurrentUserAuthor();

/** The loaded messages of each channel. */
export const MessageStore = new (class MessageStore {
  private readonly channels = new RecordMap<Id, ChannelMessages>();
  /** Recently opened channels, the last opened one at the end. */
  private readonly opened = new Set<Id>();
  private readonly loads = new Map<Id, Set<MessageLoad>>();
  /** Channels with replayed reactions, which may count twice. Null unless the connection is lost or being resumed. */
  @observableRef private accessor replayed: Set<Id> | null = null;

  constructor() {
    reaction(() => UnsentStore.getShown(), this.followUnsent);
  }

  /**
   * Shows changes of unsent messages. Other windows may retry or delete them, and what a closed window was sending
   * appears here as failed.
   */
  @actionBound private followUnsent(shown: ReadonlyMap<string, MessageData>, before: typeof shown): void {
    for (const [nonce, { channel_id }] of before)
      if (!shown.has(nonce)) this.apply(channel_id, (messages) => messages.remove([nonce]));
    for (const [nonce, message] of shown) {
      if (before.get(nonce) === message) continue;
      // A message that a closed window was sending may have arrived, and be loaded already.
      const { allLoaded } = this.getMessages(message.channel_id);
      if (!before.has(nonce) && UnsentStore.removeDelivered(allLoaded).includes(nonce)) continue;
      const isAtBottom = DimensionStore.isAtBottom(message.channel_id);
      this.apply(message.channel_id, (messages) =>
        messages.has(nonce)
          ? messages.update(nonce, (known) => known.withUpdates(message))
          : messages.receive(new MessageRecord(message), isAtBottom),
      );
    }
  }

  getMessages(channelId: Id): ChannelMessages {
    return this.channels.get(channelId) ?? new ChannelMessages(channelId);
  }

  getMessage(channelId: Id, messageId: Id): MessageRecord | undefined {
    return this.channels.get(channelId)?.get(messageId);
  }

  /** The last message that the user wrote, sent or not. */
  getLastOwnMessage(channelId: Id): MessageRecord | undefined {
    return this.getMessages(channelId).messages.findLast(isOwnUserMessage);
  }

  getLastEditableMessage(channelId: Id): MessageRecord | undefined {
    return this.getMessages(channelId).messages.findLast((message) => message.isSent && isOwnUserMessage(message));
  }

  getAllLoaded(): MessageRecord[] {
    return [...this.channels.values()].flatMap(({ allLoaded }) => allLoaded);
  }

  hasPresent(channelId: Id): boolean {
    return this.getMessages(channelId).hasPresent();
  }

  // ---- opening and loading

  /** Marks a channel as most recently used, and trims a long list that is scrolled to the bottom. */
  @action open(channelId: Id): void {
    this.opened.delete(channelId);
    this.opened.add(channelId);
    const former = this.getMessages(channelId).clearJump();
    const messages = former.error ? former.with({ error: false }) : former;
    this.channels.set(
      channelId,
      DimensionStore.isAtBottom(channelId) ? messages.truncateTop(MESSAGE_PAGE_SIZE) : messages,
    );
    for (const oldest of this.opened) {
      if (this.opened.size <= MAX_OPENED) break;
      this.close(oldest);
    }
  }

  @action private close(channelId: Id): void {
    this.opened.delete(channelId);
    this.loads.delete(channelId);
    this.channels.delete(channelId);
    DimensionStore.clearChannelDimensions(channelId);
  }

  isOpen(channelId: Id): boolean {
    return this.opened.has(channelId);
  }

  /** Whether the load's answer will still be applied. */
  isLoading(load: MessageLoad): boolean {
    return this.loads.get(load.channelId)?.has(load) ?? false;
  }

  /** Whether a jump is still loading its message. The list will then move away from the messages that it shows now. */
  isJumpLoading(channelId: Id): boolean {
    // `loads` isn't observable. The messages are, and each load changes them when it begins and when it ends.
    const isLoading = this.getMessages(channelId).loadingMore;
    return isLoading && [...(this.loads.get(channelId) ?? [])].some(({ jump }) => jump?.messageId);
  }

  /** Cancels jumps that are still loading, except to `exceptTarget`: the user has asked for something else since. */
  @action cancelOtherJumps(channelId: Id, exceptTarget?: Id | "present"): void {
    const loads = this.loads.get(channelId);
    for (const load of loads ?? []) {
      if (!load.jump || (load.jump.messageId ?? "present") === exceptTarget) continue;
      loads!.delete(load);
      this.apply(channelId, (messages) => messages.with({ loadingMore: loads!.size > 0 }));
    }
  }

  @action startLoad(channelId: Id, request: Pick<MessageLoad, "side" | "jump"> = {}): MessageLoad {
    if (request.jump) this.cancelOtherJumps(channelId);
    const load = { channelId, ...request, base: this.getMessages(channelId), missed: [], reacted: new Set<Id>() };
    this.loads.set(channelId, (this.loads.get(channelId) ?? new Set()).add(load));
    this.channels.set(channelId, load.base.loadStart(request.jump));
    return load;
  }

  /** Applies a load's page, or its failure (null). Returns false if the load failed or was cancelled meanwhile. */
  @action finishLoad(load: MessageLoad, page: LoadedPage | null): boolean {
    const { channelId, side, jump, missed } = load;
    const loads = this.loads.get(channelId);
    if (!loads?.has(load)) return false;
    let messages = this.getMessages(channelId);
    if (!page) messages = messages.with({ error: true });
    else if (!side || messages.isSameRunAs(load.base)) {
      const isAtBottom = DimensionStore.isAtBottom(channelId);
      const records = receiveMessages(page.messages, (id) => messages.get(id, true), page.isEarly).reverse();
      const delivered = UnsentStore.removeDelivered(records);
      messages = messages.loadComplete({ ...page, messages: records, side, jump }, isAtBottom);
      for (const change of missed) messages = change(messages);
      messages = messages.remove(delivered);
      for (const unsent of UnsentStore.getMessages(channelId)) {
        messages = messages.receive(unsent, isAtBottom);
        // A failed message that is older than the loaded ones wouldn't be seen, so it becomes the newest.
        if (!side && unsent.hasFailed && messages.hasPresent() && !messages.has(unsent.id))
          messages = messages.receive(UnsentStore.renew(unsent.id, createNonce(channelId)), isAtBottom);
      }
      // This load replaces earlier ones of the newest page, but not a jump that the user has asked for.
      if (!side)
        for (const older of loads)
          if (older === load) break;
          else if (!older.side && !older.jump) loads.delete(older);
    }
    loads.delete(load);
    if (!loads.size) this.loads.delete(channelId);
    this.channels.set(channelId, messages.with({ loadingMore: loads.size > 0 }));
    return page !== null;
  }

  /** Updates these messages from a page that covers them. Those that the page lacks were deleted. */
  @action revise(channelId: Id, ids: readonly Id[], page: readonly Message[]): void {
    const present = new Set(page.map(({ id }) => id));
    this.handleMessageDeleteBulk({ channel_id: channelId, ids: ids.filter((id) => !present.has(id)) });
    for (const message of page) this.handleMessageUpdate(message);
  }

  @action jumpToPresent(channelId: Id, count: number): void {
    this.cancelOtherJumps(channelId);
    this.apply(channelId, (messages) => messages.jumpToPresent(count));
  }
  @action jumpToMessage(channelId: Id, jump: MessageJump & { messageId: Id }): void {
    this.cancelOtherJumps(channelId);
    this.apply(channelId, (messages) => messages.jumpToMessage(jump));
  }
  @action loadFromCache(channelId: Id, side: LoadSide, count: number): void {
    this.apply(channelId, (messages) => messages.loadFromCache(side, count));
  }

  private apply(channelId: Id, change: Change): void {
    const messages = this.channels.get(channelId);
    const changed = messages && change(messages);
    if (changed && changed !== messages) this.channels.set(channelId, changed);
  }

  /** Applies an idempotent change now, and again to the pages that are still loading, as they may be older. */
  private applyAndReplay(channelId: Id, change: Change): void {
    for (const load of this.loads.get(channelId) ?? []) load.missed.push(change);
    this.apply(channelId, change);
  }

  // ---- events

  @action handleMessageCreate(message: Message): void {
    const { channel_id: channelId, nonce, author } = message;
    if (nonce && author.id === UserStore.currentUserId) UnsentStore.confirm(nonce, channelId, message.id);
    if (!this.opened.has(channelId)) return;
    const record = receiveMessage(message);
    const isAtBottom = DimensionStore.isAtBottom(channelId);
    this.applyAndReplay(channelId, (messages) =>
      (record.nonce ? messages.remove([record.nonce]) : messages).receive(record, isAtBottom),
    );
  }

  /** Adds a local message: one that is being sent, or a notice. */
  @action handleLocalMessage(message: MessageRecord): void {
    if (message.isLocal) UnsentStore.add(message, this.getNewestId(message.channelId));
    const isAtBottom = DimensionStore.isAtBottom(message.channelId);
    this.apply(message.channelId, (messages) => messages.receive(message, isAtBottom));
  }

  private getNewestId(channelId: Id): Id {
    const loaded = this.getMessages(channelId).allLoaded.findLast(({ isFromPlatform }) => isFromPlatform)?.id;
    const known = lastMessageIds.get(channelId);
    return (compareSnowflakes(loaded, known) > 0 ? loaded : known) ?? channelId;
  }

  /** With `isUncertain`, there was no clear answer: the message may have arrived, and may even be loaded already. */
  @action handleSendFailed(channelId: Id, nonce: string, isUncertain: boolean): void {
    this.setLocalState(channelId, nonce, MessageState.FAILED, isUncertain);
    const delivered = UnsentStore.removeDelivered(this.getMessages(channelId).allLoaded);
    this.apply(channelId, (messages) => messages.remove(delivered));
  }

  @action setLocalState(channelId: Id, nonce: string, state: MessageState, isUncertain = false): void {
    UnsentStore.setState(nonce, state, isUncertain);
    this.apply(channelId, (messages) => messages.update(nonce, (message) => message.withUpdates({ state })));
  }

  @action removeLocalMessage(channelId: Id, nonce: string): void {
    UnsentStore.remove(nonce);
    this.apply(channelId, (messages) => messages.remove([nonce]));
  }

  @action handleMessageUpdate(message: MessageUpdate): void {
    this.applyAndReplay(message.channel_id, (messages) =>
      messages.update(message.id, (known) => known.withUpdates(message)),
    );
  }

  handleMessageDelete({ channel_id, id }: GatewayEvents["MESSAGE_DELETE"]): void {
    this.handleMessageDeleteBulk({ channel_id, ids: [id] });
  }

  @action handleMessageDeleteBulk({ channel_id, ids }: GatewayEvents["MESSAGE_DELETE_BULK"]): void {
    this.applyAndReplay(channel_id, (messages) => messages.remove(ids));
  }

  handleReactionAdd(event: ReactionEvent): void {
    this.setReaction(event, true);
  }
  handleReactionRemove(event: ReactionEvent): void {
    this.setReaction(event, false);
  }

  @action private setReaction({ channel_id, message_id, user_id, emoji }: ReactionEvent, isAdded: boolean): void {
    this.replayed?.add(channel_id);
    for (const load of this.loads.get(channel_id) ?? []) load.reacted.add(message_id);
    const isOwn = user_id === UserStore.currentUserId;
    this.apply(channel_id, (messages) =>
      messages.update(message_id, (message) => message.withReaction(emoji, isAdded, isOwn)),
    );
  }

  @action handleReactionRemoveAll({ channel_id, message_id }: GatewayEvents["MESSAGE_REACTION_REMOVE_ALL"]): void {
    this.applyAndReplay(channel_id, (messages) =>
      messages.update(message_id, (message) => message.withUpdates({ reactions: [] })),
    );
  }

  @action handleReactionRemoveEmoji(event: GatewayEvents["MESSAGE_REACTION_REMOVE_EMOJI"]): void {
    this.applyAndReplay(event.channel_id, (messages) =>
      messages.update(event.message_id, (message) => message.withoutReactionEmoji(event.emoji)),
    );
  }

  /** Whether the events that arrive now may be from the time when the connection was lost. */
  get isCatchingUp(): boolean {
    return this.replayed !== null;
  }

  @action handleConnectionFailed(): void {
    this.replayed ??= new Set();
  }

  @action handleResumed(): void {
    this.markStale(this.replayed ?? []);
    this.replayed = null;
  }

  /** Marks all loaded messages as stale, because a new session doesn't replay missed events. */
  @action handleConnectionOpen(): void {
    this.replayed = null;
    this.handleCleanup();
    this.markStale(this.channels.keys());
  }

  /** Call it for channels whose events were missed. Their loaded messages stay visible until they are reloaded. */
  @action markStale(channelIds: Iterable<Id>): void {
    for (const channelId of channelIds) this.apply(channelId, (messages) => messages.with({ stale: true }));
  }

  /** Drops the messages of channels that no longer exist. */
  @action handleCleanup(): void {
    for (const channelId of [...this.channels.keys()]) {
      if (!ChannelStore.getChannel(channelId)) this.close(channelId);
    }
  }

  @action handleMessageReveal({ channelId, messageId }: { channelId: Id; messageId: Id | null }): void {
    this.apply(channelId, (messages) => messages.with({ revealedMessageId: messageId }));
  }

  /** Called when the list has carried out a jump. */
  @action handleClearJumpTarget({ channelId }: { channelId: Id }): void {
    this.apply(channelId, (messages) => messages.clearJump());
  }

  @action reset(): void {
    UnsentStore.handleAccountSwitch();
    this.loads.clear();
    this.opened.clear();
    this.channels.clear();
  }
})();
