import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { Sticker } from "@/core/wire/expressions";
import { GuildStickerStore } from "./GuildStickerStore";

/** For each channel, the sticker that will be sent with the next message. */
export const PendingStickerStore = new (class PendingStickerStore {
  readonly pendingStickers = observable.map<Id, Sticker>([], { deep: false });

  constructor() {
    persistStore(this, "PendingStickerStore", ["pendingStickers"], { byAccount: true, byWindow: true });
  }

  /** Returns null once the guild has deleted the sticker: the server would refuse the message. */
  getPendingSticker(channelId: Id): Sticker | null {
    const sticker = this.pendingStickers.get(channelId);
    return sticker && GuildStickerStore.getStickerById(sticker.id) ? sticker : null;
  }

  @action setPendingSticker(channelId: Id, sticker: Sticker): void {
    this.pendingStickers.set(channelId, sticker);
  }

  @action removePendingSticker(channelId: Id): void {
    this.pendingStickers.delete(channelId);
  }

  @action reset(): void {
    this.pendingStickers.clear();
  }
})();
