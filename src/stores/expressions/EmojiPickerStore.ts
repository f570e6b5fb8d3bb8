import { ExpressionUsageStore } from "./ExpressionUsageStore";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

const FALLBACKS = ["thumbsup", "ok_hand", "tada"];

/** Emoji usage and favorites. */
export const EmojiPickerStore = new (class EmojiPickerStore extends ExpressionUsageStore<AnyEmoji> {
  constructor() {
    super(
      "EmojiPickerStore",
      ["emojiUsage", "favoriteEmojis"],
      (emoji) => (isGuildEmoji(emoji) ? `custom:${emoji.guildId}:${emoji.id}` : `unicode:${emoji.uniqueName}`),
      42,
    );
  }

  /** Returns the emoji for quick reactions: favorites, then the most used, then defaults. */
  getQuickReactionEmojis(emojis: readonly AnyEmoji[], count: number): AnyEmoji[] {
    const fallbacks = FALLBACKS.flatMap((name) => emojis.find((emoji) => emoji.uniqueName === name) ?? []);
    const candidates = [...this.getFavorites(emojis), ...this.getFrecent(emojis, count), ...fallbacks];
    return [...new Map(candidates.map((emoji) => [this.keyOf(emoji), emoji])).values()].slice(0, count);
  }
})();
