import type { Id } from "@/core/wire/common";
import { sortByScore } from "./ExpressionUsageStore";
import { type GuildSticker, GuildStickerStore } from "./GuildStickerStore";
import { StickerPickerStore } from "./StickerPickerStore";

/** Stickers by name, description or tag: what the user picks often comes first, then by name, the place's own before others. */
export function searchStickers(query: string, guildId?: Id): GuildSticker[] {
  const all = GuildStickerStore.allStickers;
  if (!query.trim()) return [...all];
  const wanted = query.toLowerCase();
  const isFound = ({ name, description, tags }: GuildSticker) =>
    [name, description, ...tags].some((text) => text?.toLowerCase().includes(wanted));
  const found = all
    .filter(isFound)
    .sort((a, b) => a.name.localeCompare(b.name) || Number(b.guildId === guildId) - Number(a.guildId === guildId));
  return sortByScore(found, (sticker) => StickerPickerStore.getFrecencyScore(sticker));
}
