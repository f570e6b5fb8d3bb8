import { t } from "@lingui/core/macro";
import { Endpoints } from "@/core/api/Endpoints";
import { isRefusal } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { toastFailure } from "@/uikit/forms/toastFailure";

const log = new Logger("ReadStateStore");

const RETRY_DELAY = 10_000;
const NOT_FOUND = 404;
const BATCH = 100;

/** `undo` is called when the server refuses the ack. */
export type ChannelAck = readonly [channelId: Id, messageId: Id, undo?: () => void];

interface Acknowledgement {
  readonly messageId: Id;
  readonly undo?: () => void;
  readonly timer?: ReturnType<typeof setTimeout>;
}

/** Sends the latest ack of each channel, and keeps it until the server has accepted it. */
export class AckSender {
  private readonly waiting = new Map<Id, Acknowledgement>();
  private readonly requests = new Map<Promise<void>, readonly Id[]>();

  get(channelId: Id): Id | undefined {
    return this.waiting.get(channelId)?.messageId;
  }

  getAll(): ChannelAck[] {
    return [...this.waiting].map(([channelId, { messageId }]) => [channelId, messageId]);
  }

  schedule([channelId, messageId, undo]: ChannelAck, delay: number): void {
    this.cancel(channelId);
    const timer = setTimeout(() => void this.send(channelId, messageId), delay);
    this.waiting.set(channelId, { messageId, undo, timer });
  }

  /** Sends many acks now, in batches. After a failure that is no refusal, the remaining ones are sent again later. */
  async sendMany(acks: readonly ChannelAck[]): Promise<void> {
    for (const [channelId, messageId, undo] of acks) {
      this.cancel(channelId);
      this.waiting.set(channelId, { messageId, undo });
    }
    await this.track(
      this.postMany(acks),
      acks.map(([channelId]) => channelId),
    );
  }

  /** Returns the ack's `undo`. */
  cancel(channelId: Id): (() => void) | undefined {
    const pending = this.waiting.get(channelId);
    clearTimeout(pending?.timer);
    this.waiting.delete(channelId);
    return pending?.undo;
  }

  /** Sends all pending acks now: before the page is closed or the account is left, and after a reconnect. */
  async sendAll(): Promise<void> {
    for (const { timer } of this.waiting.values()) clearTimeout(timer);
    await Promise.all(this.getAll().map(([channelId, messageId]) => this.send(channelId, messageId)));
  }

  /** Sends the channel's pending ack now, and resolves when all of the channel's acks are answered. */
  async settle(channelId: Id): Promise<void> {
    const getRequests = () => [...this.requests].flatMap(([request, ids]) => (ids.includes(channelId) ? request : []));
    await Promise.all(getRequests());
    const pending = this.waiting.get(channelId);
    clearTimeout(pending?.timer);
    if (pending) void this.send(channelId, pending.messageId);
    await Promise.all(getRequests());
  }

  clear(): void {
    for (const [channelId] of this.getAll()) this.cancel(channelId);
  }

  private send(channelId: Id, messageId: Id): Promise<void> {
    return this.track(this.post(channelId, messageId), [channelId]);
  }

  private async track(request: Promise<void>, channelIds: readonly Id[]): Promise<void> {
    this.requests.set(request, channelIds);
    await request;
    this.requests.delete(request);
  }

  /** Returns the acks that haven't been sent, superseded or dropped on an account switch meanwhile. */
  private filterWaiting(acks: readonly ChannelAck[]): ChannelAck[] {
    return acks.filter(([channelId, messageId]) => this.get(channelId) === messageId);
  }

  private async postMany(acks: readonly ChannelAck[]): Promise<void> {
    for (let left = acks; left.length > 0; left = this.filterWaiting(left)) {
      const batch = left.slice(0, BATCH);
      try {
        const read_states = batch.map(([channel_id, message_id]) => ({ channel_id, message_id }));
        await HttpClient.post(Endpoints.bulkAck, { read_states });
      } catch (error) {
        log.error("Failed to bulk ack read states:", error);
        if (isAbortError(error)) return;
        if (!isRefusal(error)) return void setTimeout(() => void this.sendMany(this.filterWaiting(left)), RETRY_DELAY);
        toastFailure(error, t`Couldn't mark as read`);
        for (const [channelId] of this.filterWaiting(batch)) this.cancel(channelId)?.();
      }
      for (const [channelId] of this.filterWaiting(batch)) this.cancel(channelId);
    }
  }

  private async post(channelId: Id, messageId: Id): Promise<void> {
    try {
      await HttpClient.post({ url: Endpoints.channelMessageAck(channelId, messageId), keepalive: true }, {});
      if (this.get(channelId) === messageId) this.waiting.delete(channelId);
    } catch (error) {
      log.error(`Failed to ack ${messageId} in ${channelId}:`, error);
      if (isAbortError(error) || this.get(channelId) !== messageId) return;
      const undo = this.cancel(channelId);
      if (!isRefusal(error)) return this.schedule([channelId, messageId, undo], RETRY_DELAY);
      undo?.();
      // A deleted channel needs no ack, so the user isn't told.
      if (error.status !== NOT_FOUND) toastFailure(error, t`Couldn't mark as read`);
    }
  }
}
