import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { computed, untracked } from "mobx";
import { observer } from "mobx-react-lite";
import { useMemo, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getStickerUsability, shouldShowStickerUpsell } from "@/stores/expressions/expressionUsability";
import { type GuildSticker, GuildStickerStore, isAnimatedSticker } from "@/stores/expressions/GuildStickerStore";
import { StickerPickerStore } from "@/stores/expressions/StickerPickerStore";
import { searchStickers } from "@/stores/expressions/searchStickers";
import { ExpressionGrid } from "../grid/ExpressionGrid";
import type { GridKind } from "../grid/GridKind";
import { buildSharedSections } from "../grid/sections";
import { GifBadge } from "../picker/GifBadge";
import { PickerEmptyState } from "../picker/PickerEmptyState";
import { PremiumUpsellBanner } from "../picker/PremiumUpsellBanner";
import styles from "./Sticker.module.css";
import { StickerImage } from "./StickerImage";

const FREQUENT_LIMIT = 42;

const STICKERS: GridKind<GuildSticker> = {
  usage: StickerPickerStore,
  columns: { desktop: 4, phone: 3 },
  rowHeight: 92,
  getUsability: getStickerUsability,
  getLabel: ({ name }) => name,
  getId: ({ id }) => id,
  renderImage: (sticker) => <StickerImage key={sticker.id} sticker={sticker} />,
  renderBadges: (sticker, { isLockedByPremium }) => (
    <>
      {isAnimatedSticker(sticker) && <GifBadge />}
      {isLockedByPremium && <CrownIcon size={20} weight="fill" className={styles.crown} />}
    </>
  ),
  getTexts: () => ({
    list: t`Stickers`,
    placeholder: t`Find the perfect sticker`,
    favorite: t`Favorite Sticker`,
    unfavorite: t`Unfavorite Sticker`,
    copyId: t`Copy Sticker ID`,
  }),
};

/** Usage isn't observed: picking several stickers in a row must not move the grid under the pointer. */
function buildSections() {
  const all = GuildStickerStore.allStickers;
  const frequent = untracked(() => StickerPickerStore.getFrecent(all, FREQUENT_LIMIT));
  return buildSharedSections(StickerPickerStore.getFavorites(all), frequent, (id) =>
    GuildStickerStore.getGuildStickers(id),
  );
}

interface StickerPickerProps {
  channel: ChannelRecord | null;
  onSelect: (sticker: GuildSticker, keepOpen: boolean) => void;
}

export const StickerPicker = observer(function StickerPicker({ channel, onSelect }: StickerPickerProps) {
  const [searchTerm, setSearchTerm] = useState("");
  const sections = useMemo(() => computed(buildSections), []).get();
  const guildId = channel?.guildId;
  const results = useMemo(
    () => (searchTerm ? untracked(() => searchStickers(searchTerm, guildId)) : null),
    [searchTerm, guildId],
  );
  if (sections.length === 0)
    return (
      <PickerEmptyState
        withoutSearchField
        Icon={StickerIcon}
        title={t`No Stickers Available`}
        description={t`Join a community with stickers to get started!`}
      />
    );

  return (
    <ExpressionGrid
      kind={STICKERS}
      channel={channel}
      sections={sections}
      results={results}
      searchTerm={searchTerm}
      onSearch={setSearchTerm}
      onSelect={onSelect}
      banner={
        (MobileLayoutStore.enabled || !searchTerm.trim()) && shouldShowStickerUpsell(channel) && <PremiumUpsellBanner />
      }
      noResults={
        MobileLayoutStore.enabled ? (
          <PickerEmptyState title={t`No Stickers Found`} description={t`Try a different search term`} />
        ) : (
          <PickerEmptyState title={t`No stickers match your search`} />
        )
      }
    />
  );
});
