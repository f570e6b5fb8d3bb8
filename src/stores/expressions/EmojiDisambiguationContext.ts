import type { Id } from "@/core/wire/common";
import { type AnyEmoji, type GuildEmoji, isGuildEmoji } from "./GuildEmoji";
import { getBuiltInEmojiList } from "./unicodeEmoji";

/** All emoji that can be named in one place, each under a name of its own: the second "blob" is "blob~1". */
export class EmojiDisambiguationContext {
  readonly emojis: readonly AnyEmoji[];
  private readonly byId = new Map<Id, GuildEmoji>();

  /** The first keeps the plain name: built-in emoji, then the given guilds in order. */
  constructor(readonly guilds: readonly (readonly GuildEmoji[])[]) {
    const uses = new Map<string, number>();
    this.emojis = [...getBuiltInEmojiList(), ...guilds.flat()].map((emoji) => {
      const count = uses.get(emoji.uniqueName) ?? 0;
      uses.set(emoji.uniqueName, count + 1);
      const named = count ? { ...emoji, name: `${emoji.uniqueName}~${count}` } : emoji;
      if (isGuildEmoji(named)) this.byId.set(named.id, named);
      return named;
    });
  }

  getById(id: Id): GuildEmoji | undefined {
    return this.byId.get(id);
  }
}
