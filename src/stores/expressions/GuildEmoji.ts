import { compareSnowflakes } from "@/core/api/snowflake";
import type { Id } from "@/core/wire/common";
import type { Emoji } from "@/core/wire/expressions";
import type { UnicodeEmojiRecord } from "./unicodeEmoji";

export interface GuildEmoji extends Emoji {
  readonly guildId: Id;
  /** The name as uploaded. `name` may have a disambiguating suffix: "blob~1". */
  readonly uniqueName: string;
}

export type AnyEmoji = GuildEmoji | UnicodeEmojiRecord;

export const isGuildEmoji = (emoji: AnyEmoji): emoji is GuildEmoji => "guildId" in emoji;

/** Returns a guild's emoji, the last uploaded first. */
export const toGuildEmojis = (guildId: Id, emojis: readonly Emoji[]): readonly GuildEmoji[] =>
  emojis.map((emoji) => ({ ...emoji, guildId, uniqueName: emoji.name })).sort((a, b) => compareSnowflakes(b.id, a.id));

/** The emoji's markup in a message. */
export function getEmojiMarkdown(emoji: AnyEmoji): string {
  if (!isGuildEmoji(emoji)) return `:${emoji.name}:`; // `name` includes the skin tone
  return `<${emoji.animated ? "a" : ""}:${emoji.uniqueName}:${emoji.id}>`;
}
