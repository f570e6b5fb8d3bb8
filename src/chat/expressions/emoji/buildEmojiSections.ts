import { t } from "@lingui/core/macro";
import type { Icon } from "@phosphor-icons/react";
import { BicycleIcon } from "@phosphor-icons/react/dist/csr/Bicycle";
import { BowlFoodIcon } from "@phosphor-icons/react/dist/csr/BowlFood";
import { FlagIcon } from "@phosphor-icons/react/dist/csr/Flag";
import { GameControllerIcon } from "@phosphor-icons/react/dist/csr/GameController";
import { HeartIcon } from "@phosphor-icons/react/dist/csr/Heart";
import { LeafIcon } from "@phosphor-icons/react/dist/csr/Leaf";
import { MagnetIcon } from "@phosphor-icons/react/dist/csr/Magnet";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { computed, type IComputedValue, untracked } from "mobx";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { type AnyEmoji, isGuildEmoji } from "@/stores/expressions/GuildEmoji";
import { searchEmojis } from "@/stores/expressions/searchEmojis";
import { EMOJI_CATEGORIES, type EmojiCategory, getBuiltInEmojiList } from "@/stores/expressions/unicodeEmoji";
import type { GridSection } from "../grid/gridRows";
import { buildSharedSections } from "../grid/sections";

const getCategories = (): Record<EmojiCategory, { name: string; barIcon: Icon }> => ({
  people: { name: t({ message: "People", context: "emoji section" }), barIcon: SmileyIcon },
  nature: { name: t`Nature`, barIcon: LeafIcon },
  food: { name: t`Food & Drink`, barIcon: BowlFoodIcon },
  activity: { name: t`Activities`, barIcon: GameControllerIcon },
  travel: { name: t`Travel & Places`, barIcon: BicycleIcon },
  objects: { name: t`Objects`, barIcon: MagnetIcon },
  symbols: { name: t`Symbols`, barIcon: HeartIcon },
  flags: { name: t`Flags`, barIcon: FlagIcon },
});

/**
 * Returns the emoji picker's sections. They observe emoji and favorites, but not usage: picking several emoji in a row
 * must not move the grid under the pointer.
 */
export function buildEmojiSections(channel: ChannelRecord | null): IComputedValue<GridSection<AnyEmoji>[]> {
  const ranked = computed(() => {
    const emojis = EmojiStore.getAllEmojis(channel);
    return untracked(() => ({ all: searchEmojis(channel, ""), frequent: EmojiPickerStore.getFrecent(emojis) }));
  });
  return computed(() => {
    const { all, frequent } = ranked.get();
    const byGuild = new Map<string, AnyEmoji[]>();
    for (const emoji of all) {
      if (isGuildEmoji(emoji) && !byGuild.get(emoji.guildId)?.push(emoji)) byGuild.set(emoji.guildId, [emoji]);
    }
    const categories = getCategories();
    return [
      ...buildSharedSections(EmojiPickerStore.getFavorites(all), frequent, (id) => byGuild.get(id) ?? []),
      ...EMOJI_CATEGORIES.map((key) => ({
        ...categories[key],
        key,
        isInBar: true,
        items: getBuiltInEmojiList().filter(({ category }) => category === key),
      })),
    ];
  });
}
