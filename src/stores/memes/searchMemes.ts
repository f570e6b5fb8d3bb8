import { matchSorter } from "match-sorter";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { MemesPickerStore } from "./MemesPickerStore";

export type MemeFilterType = "all" | "image" | "video" | "audio" | "gif";

function getMemeType({ content_type, is_gifv }: FavoriteMeme): string | undefined {
  const type = content_type.toLowerCase();
  return is_gifv || type.includes("gif") ? "gif" : type.split("/")[0];
}

/** Without a text in the given order; with one, what the user picks often comes first, then the best match. */
export function searchMemes(memes: readonly FavoriteMeme[], text: string, filter: MemeFilterType = "all") {
  const ofType = memes.filter((meme) => filter === "all" || getMemeType(meme) === filter);
  if (!text.trim()) return ofType;
  const keys = ["name", "alt_text", "filename", "tags"];
  return MemesPickerStore.sortByFrecency(
    matchSorter(ofType, text.trim(), { keys, threshold: matchSorter.rankings.CONTAINS }),
  );
}
