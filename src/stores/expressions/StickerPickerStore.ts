import { ExpressionUsageStore } from "./ExpressionUsageStore";
import type { GuildSticker } from "./GuildStickerStore";

/** Sticker usage and favorites. */
export const StickerPickerStore = new ExpressionUsageStore<Pick<GuildSticker, "id" | "guildId">>(
  "StickerPickerStore",
  ["stickerUsage", "favoriteStickers"],
  (sticker) => `${sticker.guildId}:${sticker.id}`,
  21,
);
