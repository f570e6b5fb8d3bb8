import { foldText } from "@/core/util/search";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "./EmojiPickerStore";
import { EmojiStore } from "./EmojiStore";
import { createEmojiFilter } from "./expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

/** Strips the colons around a name, as in ":smile:". */
export const stripEmojiColons = (text: string): string => text.trim().replace(/^:+|:+$/g, "");

/**
 * Returns the emoji whose names contain the text: those the user picks often first, then the best matches. Without a
 * text it returns all emoji, including those that can't be used in the channel.
 */
export function searchEmojis(
  channel: ChannelRecord | null,
  text: string,
  limit = Number.POSITIVE_INFINITY,
): AnyEmoji[] {
  // Emoji names have underscores instead of spaces.
  const query = foldText(stripEmojiColons(text)).replace(/\s+/g, "_");
  const all = EmojiStore.getAllEmojis(channel);
  if (!query) return EmojiPickerStore.sortByFrecency(all).slice(0, limit);
  const canUse = createEmojiFilter(channel);
  const isWord = createWordTest(query);
  // An exact name ranks above a matching word, a word above a matching beginning, and that above any other match. With
  // one or two letters, a beginning ranks above a word: ":sm" means "smile" rather than the flag of San Marino.
  const [wordScore, startScore] = query.length > 2 ? [2, 1] : [1, 2];
  const byScore = Array.from({ length: 8 }, (): AnyEmoji[] => []);
  const rate = (name: string, folded: string) => {
    if (!folded.includes(query)) return -1;
    return (folded === query ? 4 : 0) + (isWord(name) ? wordScore : 0) + (folded.startsWith(query) ? startScore : 0);
  };
  // A guild's emoji "heart" is listed as "heart~1" because ❤️ has the same name, but users type "heart".
  const hasSuffix = query.includes("~");
  for (const { emoji, text } of getSearchIndex(all)) {
    if (!hasSuffix && !text.includes(query)) continue;
    // A built-in emoji is rated by its best name: "thumbs" is a word of "thumbs_up", but not of "thumbsup".
    const score = !isGuildEmoji(emoji)
      ? Math.max(...emoji.names.map((name) => rate(name, name)))
      : hasSuffix
        ? rate(emoji.name, foldText(emoji.name))
        : rate(emoji.uniqueName, text);
    if (score >= 0 && canUse(emoji)) byScore[7 - score]!.push(emoji);
  }
  return EmojiPickerStore.sortByFrecency(([] as AnyEmoji[]).concat(...byScore)).slice(0, limit);
}

/** Returns a test for names in snake case or camel case that have the query, or its plural, as a word. */
function createWordTest(query: string): (name: string) => boolean {
  if (!/^[a-z0-9_]+$/.test(query)) return () => false;
  const capital = query[0]!.toUpperCase() + query.slice(1);
  const word = new RegExp(`(?:(?:^|_)${query}${capital === query ? "" : `|${capital}`})s?(?![^_A-Z])`);
  return (name) => word.test(name);
}

interface SearchEntry {
  emoji: AnyEmoji;
  /** A guild emoji's folded `uniqueName`, or all names of a built-in emoji, which are always in lower case. */
  text: string;
}

const searchIndexes = new WeakMap<readonly AnyEmoji[], readonly SearchEntry[]>();

/** Sorts and folds the names in advance, so that the first key press in a search isn't slower than the others. */
export const prepareEmojiSearch = (channel: ChannelRecord | null): void =>
  void getSearchIndex(EmojiStore.getAllEmojis(channel));

/**
 * Returns the emoji with their names, in the order for equally good matches: built-in emoji as in `emojiTable.txt`
 * (👍 before 👎), then custom ones by name.
 */
function getSearchIndex(emojis: readonly AnyEmoji[]): readonly SearchEntry[] {
  let sorted = searchIndexes.get(emojis);
  if (!sorted) {
    // Names are ASCII, and a collator would be many times slower.
    const custom = emojis.filter(isGuildEmoji).sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));
    sorted = [...emojis.filter((emoji) => !isGuildEmoji(emoji)), ...custom].map((emoji) => ({
      emoji,
      text: isGuildEmoji(emoji) ? foldText(emoji.uniqueName) : emoji.names.join("\n"),
    }));
    searchIndexes.set(emojis, sorted);
  }
  return sorted;
}
