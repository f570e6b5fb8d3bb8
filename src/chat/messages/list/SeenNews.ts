import { action, observable } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { ChannelMessages } from "@/stores/messages/history/ChannelMessages";
import { MessageStore } from "@/stores/messages/MessageStore";
import { ReadingStore } from "@/stores/readStates/ReadingStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";

/** Many messages may come at once, and push what is new out of view before anybody sees where it begins. */
const LOOK_DELAY = 300;

interface ShownList {
  /** Undefined until they are drawn. */
  readonly messages: ChannelMessages | undefined;
  /** Whether the item with which what is new begins is in view. Undefined if no such item is known. */
  isNewsInView(): boolean | undefined;
}

/** Whether the reader of a channel has seen where what is new begins. Being at the end of its list doesn't tell that. */
export class SeenNews {
  /** As in `ChannelDimensions`. */
  @observable accessor seenAfter: Id | null | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly channelId: Id,
    private readonly list: ShownList,
  ) {
    this.seenAfter = DimensionStore.getChannelDimensions(channelId)?.seenAfter;
  }

  get isComplete(): boolean {
    return !this.hasUnread || this.seenAfter === this.ackId;
  }

  private get hasUnread(): boolean {
    return ReadStateStore.hasUnread(this.channelId);
  }

  private get ackId(): Id {
    return ReadStateStore.ackMessageId(this.channelId);
  }

  private get isWatched(): boolean {
    return ReadingStore.openChannelId === this.channelId;
  }

  /** Messages have come. While nobody looks, they may push on a list that follows them, past what is new. */
  handleArrival(): void {
    if (!this.isWatched) this.set(null);
  }

  /** The list has leapt over what may be new. */
  handleLeap(): void {
    this.set(null);
  }

  lookSoon(): void {
    if (!this.hasUnread) return;
    this.timer ??= setTimeout(() => {
      this.timer = undefined;
      this.look();
    }, LOOK_DELAY);
  }

  look(isWatched = this.isWatched): void {
    const { messages } = this.list;
    if (!isWatched || this.isComplete || !messages?.isFresh()) return;
    if (MessageStore.isCatchingUp) {
      this.lookSoon();
      return;
    }
    // What is loaded before them doesn't count: a list shows only so many of the newest.
    const isAllShown = () =>
      messages.hasPresent() && !(messages.hasMoreBefore && compareSnowflakes(messages.first()?.id, this.ackId) > 0);
    if (this.list.isNewsInView() ?? isAllShown()) this.set(this.ackId);
  }

  dispose(): void {
    clearTimeout(this.timer);
  }

  @action private set(messageId: Id | null): void {
    this.seenAfter = messageId;
  }
}
