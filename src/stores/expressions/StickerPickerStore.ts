import { ExpressionUsageStore } from "./ExpressionUsageStore";
import type { GuildSticker } from "./GuildStickerStore";

/** Sticker usage and favorites. */
export const StickerPickerStore = new ExpressionUsageStore<Pick<GuildSticker, "id" | "guildId">>(
  "StickerPickerStore",
  (sticker) => `${sticker.guildId}:${sticker.id}`,
  21,
);
