import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";

const log = new Logger("ReadStateStore");

interface Acknowledgement {
  readonly messageId: Id;
  readonly timer?: ReturnType<typeof setTimeout>;
}

/** Sends the latest ack of each channel, and keeps it until the server has accepted it. */
export class AckSender {
  private readonly waiting = new Map<Id, Acknowledgement>();

  get(channelId: Id): Id | undefined {
    return this.waiting.get(channelId)?.messageId;
  }

  getAll(): [channelId: Id, messageId: Id][] {
    return [...this.waiting].map(([channelId, { messageId }]) => [channelId, messageId]);
  }

  schedule(channelId: Id, messageId: Id, delay: number): void {
    this.cancel(channelId);
    this.waiting.set(channelId, { messageId, timer: setTimeout(() => void this.send(channelId, messageId), delay) });
  }

  cancel(channelId: Id): void {
    clearTimeout(this.waiting.get(channelId)?.timer);
    this.waiting.delete(channelId);
  }

  /** Flushes pending acks: before the page or the account goes, and after a reconnect. */
  async sendAll(): Promise<void> {
    for (const { timer } of this.waiting.values()) clearTimeout(timer);
    await Promise.all(this.getAll().map(([channelId, messageId]) => this.send(channelId, messageId)));
  }

  clear(): void {
    for (const [channelId] of this.getAll()) this.cancel(channelId);
  }

  private async send(channelId: Id, messageId: Id): Promise<void> {
    try {
      await HttpClient.post({ url: Endpoints.channelMessageAck(channelId, messageId), keepalive: true }, {});
      if (this.get(channelId) === messageId) this.waiting.delete(channelId);
    } catch (error) {
      log.error(`Failed to ack ${messageId} in ${channelId}:`, error);
    }
  }
}
