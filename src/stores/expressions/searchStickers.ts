import { getNameOrder } from "@/core/i18n/nameOrder";
import { containsText } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import { sortByScore } from "./ExpressionUsageStore";
import { type GuildSticker, GuildStickerStore } from "./GuildStickerStore";
import { StickerPickerStore } from "./StickerPickerStore";

/**
 * Returns the stickers whose name, description or tags contain the query, by frecency, then by name. Of stickers
 * with the same name, that of `guildId` comes first. An empty query returns all stickers unsorted.
 */
export function searchStickers(query: string, guildId?: Id): GuildSticker[] {
  const all = GuildStickerStore.allStickers;
  if (!query.trim()) return [...all];
  const compare = getNameOrder();
  const found = all
    .filter(({ name, description, tags }) => containsText(query, name, description, ...tags))
    .sort((a, b) => compare(a.name, b.name) || Number(b.guildId === guildId) - Number(a.guildId === guildId));
  return sortByScore(found, (sticker) => StickerPickerStore.getFrecencyScore(sticker));
}
