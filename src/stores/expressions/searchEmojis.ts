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
  const query = stripEmojiColons(text).toLowerCase();
  const all = EmojiStore.getAllEmojis(channel);
  if (!query) return EmojiPickerStore.sortByFrecency(all).slice(0, limit);
  const canUse = createEmojiFilter(channel);
  const isWord = createWordTest(query);
  // Best first: the whole name before one of its words, a word before a beginning, and that before any other place.
  const byScore = Array.from({ length: 8 }, (): AnyEmoji[] => []);
  for (const { emoji, name, aliases } of getIndex(all)) {
    if (!(name.includes(query) || aliases?.some((alias) => alias.includes(query))) || !canUse(emoji)) continue;
    const score = (name === query ? 4 : 0) + (isWord(emoji.name) ? 2 : 0) + (name.startsWith(query) ? 1 : 0);
    byScore[7 - score]!.push(emoji);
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

interface IndexEntry {
  emoji: AnyEmoji;
  /** In lower case. */
  name: string;
  aliases?: readonly string[];
}

const indexes = new WeakMap<readonly AnyEmoji[], IndexEntry[]>();

/** Builds the index ahead, so that the first key is as quick as the others. */
export const prepareEmojiSearch = (channel: ChannelRecord | null): void =>
  void getIndex(EmojiStore.getAllEmojis(channel));

/** Sorted by name once, not for every key. Names are ASCII, and a collator would be many times slower. */
function getIndex(emojis: readonly AnyEmoji[]): IndexEntry[] {
  const index =
    indexes.get(emojis) ??
    emojis
      .map((emoji) => ({
        emoji,
        name: emoji.name.toLowerCase(),
        aliases: isGuildEmoji(emoji) ? undefined : emoji.names,
      }))
      .sort((a, b) => (a.name < b.name ? -1 : Number(a.name > b.name)));
  indexes.set(emojis, index);
  return index;
}
