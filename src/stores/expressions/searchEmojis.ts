import { foldText } from "@/core/util/search";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "./EmojiPickerStore";
import { EmojiStore } from "./EmojiStore";
import { createEmojiFilter } from "./expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

/** Strips the colons around a name, as in ":smile:". */
export const stripEmojiColons = (text: string): string => text.trim().replace(/^:+|:+$/g, "");

/**
 * The emoji that a text finds, best first: what the user picks often, then how well the name fits. Without a text it is
 * all of them, also those that can't be used in the channel.
 */
export function searchEmojis(
  channel: ChannelRecord | null,
  text: string,
  limit = Number.POSITIVE_INFINITY,
): AnyEmoji[] {
  // Names have no blanks.
  const query = foldText(stripEmojiColons(text)).replace(/\s+/g, "_");
  const all = EmojiStore.getAllEmojis(channel);
  if (!query) return EmojiPickerStore.sortByFrecency(all).slice(0, limit);
  const canUse = createEmojiFilter(channel);
  const isWord = createWordTest(query);
  // Best first: the whole name before one of its words, a word before a beginning, and that before any other place. Two
  // letters are still a beginning before they are a word: ":sm" means a smile rather than San Marino's flag.
  const [wordScore, startScore] = query.length > 2 ? [2, 1] : [1, 2];
  const byScore = Array.from({ length: 8 }, (): AnyEmoji[] => []);
  const rate = (name: string, folded: string) => {
    if (!folded.includes(query)) return -1;
    return (folded === query ? 4 : 0) + (isWord(name) ? wordScore : 0) + (folded.startsWith(query) ? startScore : 0);
  };
  // A community's "heart" is told apart from ❤️ as "heart~1", but "heart" is what its people type.
  const hasSuffix = query.includes("~");
  for (const { emoji, text } of getSearched(all)) {
    if (!hasSuffix && !text.includes(query)) continue;
    // By any of its names: "thumbs" is a word of "thumbs_up", but not of "thumbsup".
    const score = !isGuildEmoji(emoji)
      ? Math.max(...emoji.names.map((name) => rate(name, name)))
      : hasSuffix
        ? rate(emoji.name, foldText(emoji.name))
        : rate(emoji.uniqueName, text);
    if (score >= 0 && canUse(emoji)) byScore[7 - score]!.push(emoji);
  }
  return EmojiPickerStore.sortByFrecency(([] as AnyEmoji[]).concat(...byScore)).slice(0, limit);
}

/** Whether the query, or its plural, is a word of a name in snake case or camel case. */
function createWordTest(query: string): (name: string) => boolean {
  if (!/^[a-z0-9_]+$/.test(query)) return () => false;
  const capital = query[0]!.toUpperCase() + query.slice(1);
  const word = new RegExp(`(?:(?:^|_)${query}${capital === query ? "" : `|${capital}`})s?(?![^_A-Z])`);
  return (name) => word.test(name);
}

interface Searched {
  emoji: AnyEmoji;
  /** The folded name as uploaded; of built-in emoji all names, which are in small letters as they are. */
  text: string;
}

const searched = new WeakMap<readonly AnyEmoji[], readonly Searched[]>();

/** Sorts and folds ahead, so that the first key is as quick as the others. */
export const prepareEmojiSearch = (channel: ChannelRecord | null): void =>
  void getSearched(EmojiStore.getAllEmojis(channel));

/** Of equally good matches the built-in emoji keep the order of their table, 👍 before 👎, and custom ones go by name. */
function getSearched(emojis: readonly AnyEmoji[]): readonly Searched[] {
  let sorted = searched.get(emojis);
  if (!sorted) {
    // Names are ASCII, and a collator would be many times slower.
    const custom = emojis.filter(isGuildEmoji).sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));
    sorted = [...emojis.filter((emoji) => !isGuildEmoji(emoji)), ...custom].map((emoji) => ({
      emoji,
      text: isGuildEmoji(emoji) ? foldText(emoji.uniqueName) : emoji.names.join("\n"),
    }));
    searched.set(emojis, sorted);
  }
  return sorted;
}
