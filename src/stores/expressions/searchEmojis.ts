import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "./EmojiPickerStore";
import { EmojiStore } from "./EmojiStore";
import { createEmojiFilter } from "./expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

const namesOf = (emoji: AnyEmoji): readonly string[] => (isGuildEmoji(emoji) ? [emoji.name] : emoji.names);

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
  const found = all
    .filter((emoji) => namesOf(emoji).some((name) => name.toLowerCase().includes(query)) && canUse(emoji))
    .map((emoji) => ({ emoji, name: emoji.name.toLowerCase(), score: scoreName(emoji.name, query) }))
    // Names are ASCII; a collator would take most of the time with ten thousand matches.
    .sort((a, b) => b.score - a.score || (a.name < b.name ? -1 : Number(a.name > b.name)));
  return EmojiPickerStore.sortByFrecency(found.map(({ emoji }) => emoji)).slice(0, limit);
}

/** An exact match ranks above a whole word, that above a prefix, and that above any substring. */
function scoreName(name: string, query: string): number {
  const lower = name.toLowerCase();
  const words = name.split(/_|(?=[A-Z])/).map((word) => word.toLowerCase());
  const isWord = words.includes(query) || words.includes(`${query}s`);
  return (lower === query ? 4 : 0) + (isWord ? 2 : 0) + (lower.startsWith(query) ? 1 : 0);
}
