import type { Id } from "@/core/wire";

/** Custom emoji have an id; a built-in one is its character sequence. */
export interface EmojiIdentity {
  id?: Id | null;
  name: string;
}

export const isCustomEmoji = (emoji: EmojiIdentity): boolean => Boolean(emoji.id);

export const isSameEmoji = (a: EmojiIdentity, b: EmojiIdentity): boolean =>
  b.id ? a.id === b.id : !a.id && a.name === b.name;

export const getReactionKey = (messageId: Id, emoji: EmojiIdentity): string =>
  `${messageId}:${emoji.name}:${emoji.id ?? ""}`;
