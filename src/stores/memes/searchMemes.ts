import { rankMatches } from "@/core/util/search";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { MemesPickerStore } from "./MemesPickerStore";

export type MemeFilterType = "all" | "image" | "video" | "audio" | "gif";

function getMemeType({ content_type, is_gifv }: FavoriteMeme): string | undefined {
  const type = content_type.toLowerCase();
  return is_gifv || type.includes("gif") ? "gif" : type.split("/")[0];
}

/** The saved media that contain a text in their name, description, file name or tags, the best first. */
export const findMemes = (memes: readonly FavoriteMeme[], text: string) =>
  rankMatches(memes, text, (meme) => ({ details: [meme.name, meme.alt_text, meme.filename, ...meme.tags] }));

/** Without a text in the given order; with one, what the user picks often comes first, then the best match. */
export function searchMemes(memes: readonly FavoriteMeme[], text: string, filter: MemeFilterType = "all") {
  const ofType = memes.filter((meme) => filter === "all" || getMemeType(meme) === filter);
  return text.trim() ? MemesPickerStore.sortByFrecency(findMemes(ofType, text)) : ofType;
}
