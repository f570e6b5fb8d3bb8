import type { Id } from "@/core/wire/common";
import { sortByScore } from "./ExpressionUsageStore";
import { type GuildSticker, GuildStickerStore } from "./GuildStickerStore";
import { StickerPickerStore } from "./StickerPickerStore";

/** Searches name, description and tags. Sorted by frecency, then by name, then the current guild first. */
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
