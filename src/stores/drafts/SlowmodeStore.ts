import { action, observable } from "mobx";
import type { Id } from "@/core/wire";
import { ChannelStore } from "@/stores/channels/ChannelStore";

/** When the user last wrote in each channel: there the wait of a slow channel begins. */
export const SlowmodeStore = new (class SlowmodeStore {
  private readonly lastSends = observable.map<Id, number>();

  /** Milliseconds since 1970. */
  getLastSendTimestamp(channelId: Id): number | undefined {
    return this.lastSends.get(channelId);
  }

  @action recordMessageSend(channelId: Id): void {
    this.lastSends.set(channelId, Date.now());
  }

  /** The server has told how many seconds are left. */
  @action setRemaining(channelId: Id, seconds: number): void {
    const wait = ChannelStore.getChannel(channelId)?.rateLimitPerUser ?? 0;
    this.lastSends.set(channelId, Date.now() - (wait - seconds) * 1000);
  }

  @action handleChannelDelete({ id }: { id: Id }): void {
    this.lastSends.delete(id);
  }

  @action reset(): void {
    this.lastSends.clear();
  }
})();
