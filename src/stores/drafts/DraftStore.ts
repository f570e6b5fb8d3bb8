import { action, observable, reaction } from "mobx";
import { persistEntries } from "@/core/storage/persistEntries";
import type { Id } from "@/core/wire/common";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserStore } from "@/stores/users/UserStore";

/** In milliseconds. Writing to the storage at every key press would slow down typing. */
const SAVE_DELAY = 200;
const KEPT_WITHOUT_CHANNEL = 30 * 24 * 60 * 60 * 1000;

const keyOf = (channelId: Id | null) => `${UserStore.currentUserId}:${channelId}`;

/** The unsent text in each channel's composer, separate for each account on the device. */
export const DraftStore = new (class DraftStore {
  readonly drafts = observable.map<string, string>([], { deep: false });
  private readonly stored = persistEntries(this.drafts, "DraftStore", SAVE_DELAY);

  /** Since when a draft's channel is missing, in milliseconds since 1970. */
  private readonly missingSince = observable.map<string, number>([], { deep: false });
  private readonly storedMissing = persistEntries(this.missingSince, "DraftsWithoutChannel");

  constructor() {
    // The open channel's draft ignores other windows. Their text shows when the channel is next opened.
    this.stored.followOtherWindows((key) => key === keyOf(RouterSync.channelId));
    reaction(
      () => keyOf(RouterSync.channelId),
      (_, left) => this.stored.takeOver(left),
    );
  }

  getDraft(channelId: Id): string {
    return this.drafts.get(keyOf(channelId)) ?? "";
  }

  /** Works for every account on this device, not only the current one. */
  hasDrafts(userId: Id): boolean {
    return [...this.drafts.keys()].some((key) => key.startsWith(`${userId}:`));
  }

  /** Ignores an empty text: `deleteDraft` clears a draft. */
  @action createDraft(channelId: Id, text: string): void {
    if (!text) return;
    this.drafts.set(keyOf(channelId), text);
    this.missingSince.delete(keyOf(channelId));
  }

  @action deleteDraft(channelId: Id): void {
    this.drafts.delete(keyOf(channelId));
    this.missingSince.delete(keyOf(channelId));
  }

  /** Deletes drafts whose channel has been missing for 30 days. Until then, the channel may come back. */
  @action handleConnectionOpen(): void {
    for (const key of this.drafts.keys()) {
      const [userId, channelId] = key.split(":") as [Id, Id];
      if (userId !== UserStore.currentUserId) continue;
      const since = this.missingSince.get(key);
      if (ChannelStore.getChannel(channelId)) this.missingSince.delete(key);
      else if (!since) this.missingSince.set(key, Date.now());
      else if (since < Date.now() - KEPT_WITHOUT_CHANNEL) this.deleteDraft(channelId);
    }
  }

  forgetAccount(userId: Id): void {
    for (const entries of [this.stored, this.storedMissing]) entries.removeWhere((key) => key.startsWith(`${userId}:`));
  }
})();
