import { rankMatches } from "@/core/util/search";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { MemesPickerStore } from "./MemesPickerStore";

export type MemeFilterType = "all" | "image" | "video" | "audio" | "gif";

function getMemeType({ content_type, is_gifv }: FavoriteMeme): string | undefined {
  const type = content_type.toLowerCase();
  return is_gifv || type.includes("gif") ? "gif" : type.split("/")[0];
}

/** Returns the saved media whose name, description, file name or tags contain the text, the best match first. */
export const findMemes = (memes: readonly FavoriteMeme[], text: string) =>
  rankMatches(memes, text, (meme) => ({ details: [meme.name, meme.alt_text, meme.filename, ...meme.tags] }));

/** With a text, the media that the user picks often comes first, then the best matches. Without it, the order stays. */
export function searchMemes(memes: readonly FavoriteMeme[], text: string, filter: MemeFilterType = "all") {
  const ofType = memes.filter((meme) => filter === "all" || getMemeType(meme) === filter);
  return text.trim() ? MemesPickerStore.sortByFrecency(findMemes(ofType, text)) : ofType;
}
