import type { Id } from "@/core/wire/common";
import type { ReactionEmoji } from "@/core/wire/messages";
import { type AnyEmoji, isGuildEmoji } from "./GuildEmoji";
import { getEmojiNameBySurrogates } from "./unicodeEmoji";

/** A custom emoji is identified by its id, a built-in one by its characters in `name`. */
export interface EmojiIdentity {
  id?: Id | null;
  name: string;
}

export const isSameEmoji = (a: EmojiIdentity, b: EmojiIdentity): boolean =>
  b.id ? a.id === b.id : !a.id && a.name === b.name;

export const getReactionKey = (messageId: Id, emoji: EmojiIdentity): string =>
  `${messageId}:${emoji.name}:${emoji.id ?? ""}`;

/** The emoji as a reaction request sends it. */
export const toReactionEmoji = (emoji: AnyEmoji): ReactionEmoji =>
  isGuildEmoji(emoji)
    ? { id: emoji.id, name: emoji.uniqueName, animated: emoji.animated }
    : { id: null, name: emoji.surrogates, animated: false };

/** The emoji's label for screen readers and tooltips: ":thumbsup:". */
export const getEmojiColonText = (emoji: EmojiIdentity): string =>
  `:${(!emoji.id && getEmojiNameBySurrogates(emoji.name)) || emoji.name}:`;
