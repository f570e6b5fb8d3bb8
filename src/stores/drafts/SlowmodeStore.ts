import { action, observable } from "mobx";
import { Permissions } from "@/core/api/Permissions";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { persistStore } from "@/core/storage/persistStore";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";

/** The longest slowmode that a channel can have, in milliseconds. */
const LONGEST_WAIT = 6 * 60 * 60 * 1000;
/** In milliseconds. Any answer may shift the estimate of the server's time by this much. */
const CLOCK_DOUBT = 1000;

/** How long the user has to wait in slow channels, counted from their last message there. */
export const SlowmodeStore = new (class SlowmodeStore {
  /** When the user last wrote in each channel, in milliseconds since 1970. */
  readonly lastSends = observable.map<Id, number>();

  constructor() {
    persistStore(this, "SlowmodeStore", ["lastSends"], { byAccount: true });
  }

  canBypass(channelId: Id): boolean {
    const channel = ChannelStore.getChannel(channelId);
    return !channel || PermissionStore.canIn(channel, Permissions.BYPASS_SLOWMODE);
  }

  /** Returns how long the user still has to wait, in milliseconds. */
  getRemaining(channelId: Id): number {
    if (DeveloperOptionsStore.mockSlowmodeActive) return DeveloperOptionsStore.mockSlowmodeRemaining;
    const lastSend = this.lastSends.get(channelId);
    const wait = (ChannelStore.getChannel(channelId)?.rateLimitPerUser ?? 0) * 1000;
    const remaining = lastSend && wait && !this.canBypass(channelId) ? lastSend + wait - serverNow() : 0;
    // If more than the full wait remains, the clock was wrong at the last send. The server still checks the time.
    return remaining > wait + CLOCK_DOUBT ? 0 : Math.max(0, remaining);
  }

  @action recordMessageSend(channelId: Id): void {
    const now = serverNow();
    for (const [id, time] of this.lastSends) if (time < now - LONGEST_WAIT) this.lastSends.delete(id);
    this.lastSends.set(channelId, now);
  }

  /** Called after a failed or cancelled send, which starts no cooldown. */
  @action forgetMessageSend(channelId: Id): void {
    this.lastSends.delete(channelId);
  }

  /** Sets the remaining seconds as the server reported them. */
  @action setRemaining(channelId: Id, seconds: number): void {
    const wait = ChannelStore.getChannel(channelId)?.rateLimitPerUser ?? 0;
    this.lastSends.set(channelId, serverNow() - (wait - seconds) * 1000);
  }

  handleChannelDelete({ id }: { id: Id }): void {
    this.forgetMessageSend(id);
  }
})();
