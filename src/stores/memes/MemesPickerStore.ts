import type { FavoriteMeme } from "@/core/wire/expressions";
import { ExpressionUsageStore } from "@/stores/expressions/ExpressionUsageStore";

/** Saved media usage and favorites. */
export const MemesPickerStore = new ExpressionUsageStore<FavoriteMeme>(
  "MemesPickerStore",
  ["memeUsage", "favoriteMemes"],
  (meme) => meme.id,
  21,
);
