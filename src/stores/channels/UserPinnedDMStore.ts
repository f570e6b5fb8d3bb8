import { action, observableRef } from "mobx";
import type { Id } from "@/core/wire/common";

/** The private channels that the user has pinned to the top of the DM list, in this order. */
export const UserPinnedDMStore = new (class UserPinnedDMStore {
  @observableRef accessor pinnedDMs: readonly Id[] = [];

  isPinned(channelId: Id): boolean {
    return this.pinnedDMs.includes(channelId);
  }

  @action setPinnedDMs(channelIds: readonly Id[]): void {
    this.pinnedDMs = channelIds;
  }

  @action reset(): void {
    this.pinnedDMs = [];
  }
})();
