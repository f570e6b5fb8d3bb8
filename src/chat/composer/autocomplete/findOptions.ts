import { ChannelType } from "@/core/api/constants";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { containsText, rankMatches } from "@/core/util/search";
import type { Gif } from "@/core/wire/expressions";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { canAttachFiles } from "@/stores/channels/canAttachFiles";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { getEmojiUsability, getStickerUsability } from "@/stores/expressions/expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "@/stores/expressions/GuildEmoji";
import { StickerPickerStore } from "@/stores/expressions/StickerPickerStore";
import { searchEmojis } from "@/stores/expressions/searchEmojis";
import { searchStickers } from "@/stores/expressions/searchStickers";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import { findMemes } from "@/stores/memes/searchMemes";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { AutocompleteOption } from "./AutocompleteOption";
import { findCommandTargets, findMentions, MAX_OPTIONS, type Person } from "./findMentions";
import { slashCommandTable } from "./slashCommandTable";
import type { AutocompleteTrigger, TriggerType } from "./triggers";

/** How many stickers, and how many saved media, are offered below the emoji. */
const MAX_EXTRAS = 5;

export interface OptionSources {
  channel: ChannelRecord | undefined;
  isComposer: boolean;
  members: readonly Person[];
  gifs: readonly Gif[];
}

const toEmojiOption = (emoji: AnyEmoji): AutocompleteOption => ({ type: "emoji", emoji });

function findStickers(channel: ChannelRecord, query: string, limit: number): AutocompleteOption[] {
  const usable = searchStickers(query, channel.guildId).filter((one) => getStickerUsability(one, channel).canUse);
  const stickers = query ? usable : [...new Set([...StickerPickerStore.getFrecent(usable, limit), ...usable])];
  return stickers.slice(0, limit).map((sticker) => ({ type: "sticker", sticker }));
}

/** Returns media that the user may send: saved GIFs are links, all other media are files, which need a permission. */
const findMemeOptions = (channel: ChannelRecord, query: string, limit: number): AutocompleteOption[] =>
  findMemes(FavoriteMemesStore.memes, query)
    .filter(({ tenor_id }) => tenor_id || canAttachFiles(channel))
    .slice(0, limit)
    .map((meme) => ({ type: "meme", meme }));

function findExpressions(query: string, { channel, isComposer }: OptionSources): AutocompleteOption[] {
  const settings = AccessibilityStore;
  const emojis = searchEmojis(channel ?? null, query)
    .filter((emoji) =>
      isGuildEmoji(emoji)
        ? settings.showCustomEmojisInExpressionAutocomplete
        : settings.showDefaultEmojisInExpressionAutocomplete,
    )
    .slice(0, MAX_OPTIONS)
    .map(toEmojiOption);
  if (!channel || !isComposer) return emojis;
  return [
    ...emojis,
    ...(settings.showStickersInExpressionAutocomplete ? findStickers(channel, query, MAX_EXTRAS) : []),
    ...(settings.showMemesInExpressionAutocomplete ? findMemeOptions(channel, query, MAX_EXTRAS) : []),
  ];
}

type Finder = (trigger: AutocompleteTrigger, channel: ChannelRecord, sources: OptionSources) => AutocompleteOption[];

const findTargets: Finder = ({ query, command }, channel, { members }) =>
  findCommandTargets(channel, members, query, command);

const FINDERS: Record<Exclude<TriggerType, "emoji">, Finder> = {
  mention: ({ query }, channel, { members }) => findMentions(channel, members, query),
  commandArg: findTargets,
  commandArgMention: findTargets,
  channel: ({ query }, { guildId }) =>
    rankMatches(guildId ? ChannelStore.getGuildChannels(guildId) : [], query, ({ name }) => ({ names: [name] }), {
      compare: (a, b) => (a.position ?? 0) - (b.position ?? 0),
    })
      .filter(({ type }) => type !== ChannelType.GUILD_CATEGORY)
      .slice(0, MAX_OPTIONS)
      .map((channel) => ({ type: "channel", channel })),
  emojiReaction: ({ query }, channel) =>
    (query ? searchEmojis(channel, query) : EmojiPickerStore.getFrecent(EmojiStore.getAllEmojis(channel)))
      .filter((emoji) => getEmojiUsability(emoji, channel).canUse)
      .slice(0, MAX_OPTIONS)
      .map(toEmojiOption),
  command: ({ query }, channel) =>
    slashCommandTable
      .filter(({ name }) => containsText(query, name))
      .filter(({ requiresGuild }) => channel.guildId || !requiresGuild)
      .filter(({ permission = 0n }) => PermissionStore.canIn(channel, permission))
      .map((command) => ({ type: "command", command })),
  meme: ({ query }, channel) => findMemeOptions(channel, query, MAX_OPTIONS),
  sticker: ({ query }, channel) => findStickers(channel, query, MAX_OPTIONS),
  gif: (_trigger, _channel, { gifs }) => gifs.slice(0, MAX_OPTIONS).map((gif) => ({ type: "gif", gif })),
};

/** Returns the suggestions for a trigger, in the order of the rows. */
export function findOptions(trigger: AutocompleteTrigger, sources: OptionSources): AutocompleteOption[] {
  if (trigger.type === "emoji") return findExpressions(trigger.query, sources);
  return sources.channel ? FINDERS[trigger.type](trigger, sources.channel, sources) : [];
}
