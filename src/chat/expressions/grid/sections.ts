import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import type { Id } from "@/core/wire/common";
import { SortedGuildStore } from "@/stores/guilds/SortedGuildStore";
import type { GridSection } from "./gridRows";

/** Returns the sections that the emoji and sticker pickers have in common, without the empty ones. */
export function buildSharedSections<Item>(
  favorites: readonly Item[],
  frequent: readonly Item[],
  getGuildItems: (guildId: Id) => readonly Item[],
): GridSection<Item>[] {
  return [
    { key: "favorites", name: t`Favorited`, icon: StarIcon, items: favorites },
    { key: "frequently-used", name: t`Frequently Used`, icon: ClockIcon, items: frequent, isInBar: true },
    ...SortedGuildStore.guilds.map((guild) => ({
      key: guild.id,
      name: guild.name,
      guild,
      items: getGuildItems(guild.id),
      isInBar: true,
    })),
  ].filter(({ items }) => items.length > 0);
}
