import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

type EmojiLayout = "list" | "grid";
type StickerViewMode = "cozy" | "compact";

/** How a community's expressions are laid out in its settings. */
export const ExpressionTabLayoutStore = new (class ExpressionTabLayoutStore {
  @observable accessor emojiLayout: EmojiLayout = "list";
  @observable accessor stickerViewMode: StickerViewMode = "cozy";

  constructor() {
    persistStore(this, "ExpressionTabLayoutStore", ["emojiLayout", "stickerViewMode"]);
  }

  @action setEmojiLayout(layout: EmojiLayout): void {
    this.emojiLayout = layout;
  }

  @action setStickerViewMode(mode: StickerViewMode): void {
    this.stickerViewMode = mode;
  }
})();
