import { ExpressionUsageStore } from "./ExpressionUsageStore";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

const FALLBACKS = ["thumbsup", "ok_hand", "tada"];

/** Which emoji the user picks. */
export const EmojiPickerStore = new (class EmojiPickerStore extends ExpressionUsageStore<AnyEmoji> {
  constructor() {
    super(
      "EmojiPickerStore",
      (emoji) => (isGuildEmoji(emoji) ? `custom:${emoji.guildId}:${emoji.id}` : `unicode:${emoji.uniqueName}`),
      42,
    );
  }

  /** For the buttons beside a message: favorites, then what is used most, then what everybody likes. */
  getQuickReactionEmojis(emojis: readonly AnyEmoji[], count: number): AnyEmoji[] {
    const fallbacks = FALLBACKS.flatMap((name) => emojis.find((emoji) => emoji.uniqueName === name) ?? []);
    const candidates = [...this.getFavorites(emojis), ...this.getFrecent(emojis, count), ...fallbacks];
    return [...new Map(candidates.map((emoji) => [this.keyOf(emoji), emoji])).values()].slice(0, count);
  }
})();
