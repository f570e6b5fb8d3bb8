import type { FavoriteMeme } from "@/core/wire/expressions";
import { ExpressionUsageStore } from "@/stores/expressions/ExpressionUsageStore";

/** Which saved media the user picks. */
export const MemesPickerStore = new ExpressionUsageStore<FavoriteMeme>(
  "MemesPickerStore",
  ["memeUsage", "favoriteMemes"],
  (meme) => meme.id,
  21,
);
