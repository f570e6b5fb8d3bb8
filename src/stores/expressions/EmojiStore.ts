import { action, compareShallow, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents, Ready } from "@/core/wire/events";
import type { GuildFull } from "@/core/wire/guilds";
import { SortedGuildStore } from "@/stores/guilds/SortedGuildStore";
import { EmojiDisambiguationContext } from "./EmojiDisambiguationContext";
import { type AnyEmoji, type GuildEmoji, isGuildEmoji, toGuildEmojis } from "./GuildEmoji";
import { getSkinToneVariant } from "./unicodeEmoji";

const NONE: readonly GuildEmoji[] = [];

/** The emoji of the user's guilds, and lists of them together with the built-in ones. */
export const EmojiStore = new (class EmojiStore {
  /** The modifier that the user chose for people and hands; empty for the plain yellow. */
  @observable accessor skinTone = "";
  private readonly guildEmojis = observable.map<Id, readonly GuildEmoji[]>([], { deep: false });
  /** The latest context for a guild ("here") and the one for no guild ("anywhere"): views alternate between the two. */
  private readonly contexts = new Map<"here" | "anywhere", EmojiDisambiguationContext>();

  constructor() {
    persistStore(this, "EmojiStore", ["skinTone"]);
  }

  @action setSkinTone(tone: string): void {
    this.skinTone = tone;
  }

  /** Returns the emoji in the user's skin tone, or unchanged if it has no tones. */
  withSkinTone(emoji: AnyEmoji): AnyEmoji {
    return (!isGuildEmoji(emoji) && getSkinToneVariant(emoji.uniqueName, this.skinTone)) || emoji;
  }

  /** A guild's emoji, the last uploaded first. */
  getGuildEmoji(guildId: Id): readonly GuildEmoji[] {
    return this.guildEmojis.get(guildId) ?? NONE;
  }

  getEmojiById(id: Id): GuildEmoji | undefined {
    return this.getDisambiguatedEmojiContext(null).getById(id);
  }

  /** Returns all emoji, each with a unique `name`. The given guild's emoji come before those of other guilds. */
  getDisambiguatedEmojiContext(guildId: Id | null | undefined): EmojiDisambiguationContext {
    const others = SortedGuildStore.guilds.map(({ id }) => id).filter((id) => id !== guildId);
    const guilds = (guildId ? [guildId, ...others] : others).map((id) => this.getGuildEmoji(id));
    const place = guildId ? "here" : "anywhere";
    const known = this.contexts.get(place);
    if (known && compareShallow(known.guilds, guilds)) return known;
    const context = new EmojiDisambiguationContext(guilds);
    this.contexts.set(place, context);
    return context;
  }

  getAllEmojis(channel: { guildId?: Id } | null): readonly AnyEmoji[] {
    return this.getDisambiguatedEmojiContext(channel?.guildId).emojis;
  }

  @action handleConnectionOpen({ guilds }: Pick<Ready, "guilds">): void {
    this.guildEmojis.clear();
    for (const guild of guilds) this.handleGuildCreate(guild);
  }

  @action handleGuildCreate({ id, emojis }: Pick<GuildFull, "id" | "emojis">): void {
    this.guildEmojis.set(id, toGuildEmojis(id, emojis));
  }

  handleGuildEmojisUpdate({ guild_id, emojis }: GatewayEvents["GUILD_EMOJIS_UPDATE"]): void {
    this.handleGuildCreate({ id: guild_id, emojis });
  }

  @action handleGuildDelete({ id }: GatewayEvents["GUILD_DELETE"]): void {
    this.guildEmojis.delete(id);
  }

  @action reset(): void {
    this.guildEmojis.clear();
    this.contexts.clear();
  }
})();
