import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { Sticker } from "@/core/wire/expressions";
import { GuildStickerStore } from "./GuildStickerStore";

/** The sticker that waits beside a channel's draft and goes out with the next message. */
export const PendingStickerStore = new (class PendingStickerStore {
  readonly pendingStickers = observable.map<Id, Sticker>([], { deep: false });

  constructor() {
    persistStore(this, "PendingStickerStore", ["pendingStickers"], { byAccount: true, byWindow: true });
  }

  /** None once its community has deleted it: the message would be refused. */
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
