import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "./EmojiPickerStore";
import { EmojiStore } from "./EmojiStore";
import { sortByScore } from "./ExpressionUsageStore";
import { getEmojiUsability } from "./expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";

const namesOf = (emoji: AnyEmoji): readonly string[] => (isGuildEmoji(emoji) ? [emoji.name] : emoji.names);

/** What was typed around a name, ":smile:" for instance. */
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
  const frecency = (emoji: AnyEmoji) => EmojiPickerStore.getFrecencyScore(emoji);
  if (!query) return sortByScore(all, frecency).slice(0, limit);
  const found = all.filter(
    (emoji) =>
      namesOf(emoji).some((name) => name.toLowerCase().includes(query)) && getEmojiUsability(emoji, channel).canUse,
  );
  const named = found
    .map((emoji) => ({ emoji, name: namesOf(emoji)[0] ?? emoji.name }))
    .sort((a, b) => a.name.localeCompare(b.name));
  const fitting = sortByScore(named, ({ name }) => scoreName(name, query)).map(({ emoji }) => emoji);
  return sortByScore(fitting, frecency).slice(0, limit);
}

/** The whole name before one of its words, a word before a beginning, and that before any other place. */
function scoreName(name: string, query: string): number {
  const lower = name.toLowerCase();
  const words = name.split(/_|(?=[A-Z])/).map((word) => word.toLowerCase());
  const isWord = words.includes(query) || words.includes(`${query}s`);
  return (lower === query ? 4 : 0) + (isWord ? 2 : 0) + (lower.startsWith(query) ? 1 : 0);
}
