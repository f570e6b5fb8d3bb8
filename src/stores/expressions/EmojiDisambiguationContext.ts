import type { Id } from "@/core/wire/common";
import { type AnyEmoji, type GuildEmoji, isGuildEmoji } from "./GuildEmoji";
import { getBuiltInEmojiList } from "./unicodeEmoji";

/** The built-in emoji and those of the given guilds, each with a unique `name`: the second "blob" is "blob~1". */
export class EmojiDisambiguationContext {
  readonly emojis: readonly AnyEmoji[];
  private readonly byId = new Map<Id, GuildEmoji>();

  /** The first emoji of a name keeps it unchanged. Built-in emoji come first, then the guilds in the given order. */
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
