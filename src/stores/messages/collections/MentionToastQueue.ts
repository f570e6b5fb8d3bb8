import { action, observableRef, reaction } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import { ReadingStore } from "@/stores/readStates/ReadingStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import type { MessageRecord } from "../MessageRecord";

const MAX_QUEUED = 5;

/** New mentions that phones announce one after the other. */
export const MentionToastQueue = new (class MentionToastQueue {
  @observableRef private accessor queue: readonly MessageRecord[] = [];

  constructor() {
    // Whoever has gone there needs no announcement any more.
    reaction(
      () => ReadingStore.openChannelId,
      (channelId) => this.dequeue(...this.queue.flatMap((one) => (one.channelId === channelId ? one.id : []))),
    );
  }

  /** Without what has been read meanwhile, perhaps on another device. */
  get current(): MessageRecord | undefined {
    return this.queue.find(({ id, channelId }) => compareSnowflakes(id, ReadStateStore.ackMessageId(channelId)) > 0);
  }

  @action enqueue(message: MessageRecord): void {
    if (!this.queue.some(({ id }) => id === message.id)) this.queue = [...this.queue, message].slice(-MAX_QUEUED);
  }

  @action dequeue(...messageIds: Id[]): void {
    const rest = this.queue.filter(({ id }) => !messageIds.includes(id));
    if (rest.length < this.queue.length) this.queue = rest;
  }

  @action reset(): void {
    this.queue = [];
  }
})();
