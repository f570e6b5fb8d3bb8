import { action, observableRef, reaction } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import { ReadingStore } from "@/stores/readStates/ReadingStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import type { MessageRecord } from "../MessageRecord";

const MAX_QUEUED = 5;

/** New mentions that phones show as toasts, one after the other. */
export const MentionToastQueue = new (class MentionToastQueue {
  @observableRef private accessor queue: readonly MessageRecord[] = [];

  constructor() {
    // A mention is removed once the user has opened its channel, or has read it on another device.
    const isKnown = ({ id, channelId }: MessageRecord) =>
      channelId === ReadingStore.visibleChannelId || compareSnowflakes(id, ReadStateStore.ackMessageId(channelId)) <= 0;
    reaction(
      () => this.queue.filter(isKnown),
      (known) => this.dequeue(...known.map(({ id }) => id)),
    );
  }

  get current(): MessageRecord | undefined {
    return this.queue[0];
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
