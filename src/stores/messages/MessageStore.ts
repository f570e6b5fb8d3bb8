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
  /** The messages as they were when it began. */
  readonly base: ChannelMessages;
  /** Changes since it began, replayed on the page because that may be older. */
  readonly missed: Change[];
  /** Messages that got or lost a reaction since then. That can't be replayed: the page may have counted it. */
  readonly reacted: Set<Id>;
}

/** The answer, newest first. */
interface LoadedPage {
  messages: readonly Message[];
  hasMoreBefore: boolean;
  hasMoreAfter: boolean;
  /** Fetched before READY, whose users are newer. */
  isEarly?: boolean;
}

const isWritten = (message: MessageRecord) => message.isUserMessage() && message.isCurrentUserAuthor();

/** What is loaded of each channel. */
export const MessageStore = new (class MessageStore {
  private readonly channels = new RecordMap<Id, ChannelMessages>();
  /** Recently opened channels, newest last. */
  private readonly opened = new Set<Id>();
  private readonly loads = new Map<Id, Set<MessageLoad>>();
  /** Until a lost connection has caught up: channels with replayed reactions, which a fetched page may have counted. */
  @observableRef private accessor replayed: Set<Id> | null = null;

  constructor() {
    reaction(() => UnsentStore.getShown(), this.followUnsent);
  }

  /** Other windows fail, retry and delete messages as well, and leave theirs behind when they are closed. */
  @actionBound private followUnsent(shown: ReadonlyMap<string, MessageData>, before: typeof shown): void {
    for (const [nonce, { channel_id }] of before)
      if (!shown.has(nonce)) this.apply(channel_id, (messages) => messages.remove([nonce]));
    for (const [nonce, message] of shown) {
      if (before.get(nonce) === message) continue;
      // What a closed window has left may have arrived, and be loaded already.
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

  /** The user's own, arrived or not. */
  getLastWrittenMessage(channelId: Id): MessageRecord | undefined {
    return this.getMessages(channelId).messages.findLast(isWritten);
  }

  getLastEditableMessage(channelId: Id): MessageRecord | undefined {
    return this.getMessages(channelId).messages.findLast((message) => message.isSent && isWritten(message));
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

  /** Whether its answer will still be applied. */
  isLoading(load: MessageLoad): boolean {
    return this.loads.get(load.channelId)?.has(load) ?? false;
  }

  /** The user is on their way to a message that is still being loaded. */
  isLeaving(channelId: Id): boolean {
    // Loads themselves aren't observed, but each begins and ends with a change of the messages.
    const isLoading = this.getMessages(channelId).loadingMore;
    return isLoading && [...(this.loads.get(channelId) ?? [])].some(({ jump }) => jump?.messageId);
  }

  /** The user has asked for something else since: a jump that still loads mustn't take them away from it. */
  @action dropJumps(channelId: Id, kept?: Id | "present"): void {
    const loads = this.loads.get(channelId);
    for (const load of loads ?? []) {
      if (!load.jump || (load.jump.messageId ?? "present") === kept) continue;
      loads!.delete(load);
      this.apply(channelId, (messages) => messages.with({ loadingMore: loads!.size > 0 }));
    }
  }

  @action startLoad(channelId: Id, request: Pick<MessageLoad, "side" | "jump"> = {}): MessageLoad {
    if (request.jump) this.dropJumps(channelId);
    const load = { channelId, ...request, base: this.getMessages(channelId), missed: [], reacted: new Set<Id>() };
    this.loads.set(channelId, (this.loads.get(channelId) ?? new Set()).add(load));
    this.channels.set(channelId, load.base.loadStart(request.jump));
    return load;
  }

  /** Applies the page, or the failure. False if it failed or was superseded, as by an account switch. */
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
        // Above what is loaded, nobody would see that it failed: it becomes the newest.
        if (!side && unsent.hasFailed && messages.hasPresent() && !messages.has(unsent.id))
          messages = messages.receive(UnsentStore.renew(unsent.id, createNonce(channelId)), isAtBottom);
      }
      // Earlier full loads are superseded by this one, but a jump isn't by what only catches up.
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

  /** Reconciles these ids with a page: those missing from it were deleted, the others are updated. */
  @action revise(channelId: Id, ids: readonly Id[], page: readonly Message[]): void {
    const present = new Set(page.map(({ id }) => id));
    this.handleMessageDeleteBulk({ channel_id: channelId, ids: ids.filter((id) => !present.has(id)) });
    for (const message of page) this.handleMessageUpdate(message);
  }

  @action jumpToPresent(channelId: Id, count: number): void {
    this.dropJumps(channelId);
    this.apply(channelId, (messages) => messages.jumpToPresent(count));
  }
  @action jumpToMessage(channelId: Id, jump: MessageJump & { messageId: Id }): void {
    this.dropJumps(channelId);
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

  /** For idempotent changes: they are also replayed on pages still in flight. */
  private applyAlways(channelId: Id, change: Change): void {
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
    this.applyAlways(channelId, (messages) =>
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

  /** Without a clear answer the message may have arrived all the same, and may even be loaded already. */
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
    this.applyAlways(message.channel_id, (messages) =>
      messages.update(message.id, (known) => known.withUpdates(message)),
    );
  }

  handleMessageDelete({ channel_id, id }: GatewayEvents["MESSAGE_DELETE"]): void {
    this.handleMessageDeleteBulk({ channel_id, ids: [id] });
  }

  @action handleMessageDeleteBulk({ channel_id, ids }: GatewayEvents["MESSAGE_DELETE_BULK"]): void {
    this.applyAlways(channel_id, (messages) => messages.remove(ids));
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
    this.applyAlways(channel_id, (messages) =>
      messages.update(message_id, (message) => message.withUpdates({ reactions: [] })),
    );
  }

  @action handleReactionRemoveEmoji(event: GatewayEvents["MESSAGE_REACTION_REMOVE_EMOJI"]): void {
    this.applyAlways(event.channel_id, (messages) =>
      messages.update(event.message_id, (message) => message.withoutReactionEmoji(event.emoji)),
    );
  }

  /** What arrives was written while the connection was lost. */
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

  /** A new session replays nothing. */
  @action handleConnectionOpen(): void {
    this.replayed = null;
    this.handleCleanup();
    this.markStale(this.channels.keys());
  }

  /** Events of these channels were missed. What is loaded stays visible until it is reloaded. */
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

  /** The list has carried out a jump. */
  @action handleClearJumpTarget({ channelId }: { channelId: Id }): void {
    this.apply(channelId, (messages) => messages.clearJump());
  }

  @action reset(): void {
    UnsentStore.abandon();
    this.loads.clear();
    this.opened.clear();
    this.channels.clear();
  }
})();
