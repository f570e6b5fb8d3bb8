import { t } from "@lingui/core/macro";
import { untracked } from "mobx";
import { observer } from "mobx-react-lite";
import { useDeferredValue, useEffect, useMemo, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { EmojiPickerStore } from "@/stores/expressions/EmojiPickerStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { getEmojiUsability, shouldShowEmojiUpsell } from "@/stores/expressions/expressionUsability";
import { type AnyEmoji, isGuildEmoji } from "@/stores/expressions/GuildEmoji";
import { prepareEmojiSearch, searchEmojis, stripEmojiColons } from "@/stores/expressions/searchEmojis";
import { ExpressionGrid } from "../grid/ExpressionGrid";
import type { GridKind } from "../grid/GridKind";
import { PickerEmptyState } from "../picker/PickerEmptyState";
import { PremiumUpsellBanner } from "../picker/PremiumUpsellBanner";
import { buildEmojiSections } from "./buildEmojiSections";
import { EmojiImage } from "./EmojiImage";
import { SkinToneSelector } from "./SkinToneSelector";

/** Milliseconds until the search index is built, which is after the picker's first frame. */
const INDEX_DELAY = 50;

const EMOJIS: GridKind<AnyEmoji> = {
  usage: EmojiPickerStore,
  columns: { desktop: 9, phone: 8 },
  rowHeight: 48,
  getUsability: getEmojiUsability,
  getLabel: (emoji) => (isGuildEmoji(emoji) ? [emoji.name] : emoji.names).map((name) => `:${name}:`).join(" "),
  getId: (emoji) => (isGuildEmoji(emoji) ? emoji.id : undefined),
  renderImage: (emoji) => <EmojiImage emoji={emoji} />,
  getTexts: () => ({
    list: t`Emojis`,
    placeholder: t`Find the emoji of your dreams`,
    favorite: t`Favorite Emoji`,
    unfavorite: t`Unfavorite Emoji`,
    copyId: t`Copy Emoji ID`,
  }),
};

interface EmojiPickerProps {
  channel: ChannelRecord | null;
  searchTerm: string;
  onSearch: (text: string) => void;
  onSelect: (emoji: AnyEmoji, keepOpen: boolean) => void;
}

export const EmojiPicker = observer(function EmojiPicker(props: EmojiPickerProps) {
  const { channel, searchTerm, onSearch, onSelect } = props;
  const typed = stripEmojiColons(searchTerm);
  // The typed text is painted first and its results afterwards, unless Enter or an arrow key needs them at once.
  const deferred = useDeferredValue(typed);
  const [isAwaited, setIsAwaited] = useState(false);
  const query = isAwaited ? typed : deferred;
  const sections = useMemo(() => buildEmojiSections(channel), [channel]).get();
  const results = useMemo(() => (query ? untracked(() => searchEmojis(channel, query)) : null), [channel, query]);
  useEffect(() => {
    const timer = setTimeout(() => prepareEmojiSearch(channel), INDEX_DELAY);
    return () => clearTimeout(timer);
  }, [channel]);
  return (
    <ExpressionGrid
      kind={EMOJIS}
      channel={channel}
      sections={sections}
      results={results}
      searchTerm={searchTerm}
      onSearch={(text) => {
        setIsAwaited(false);
        onSearch(text);
      }}
      onAwaitResults={() => setIsAwaited(true)}
      onSelect={(emoji, keepOpen) => onSelect(EmojiStore.withSkinTone(emoji), keepOpen)}
      besideSearch={<SkinToneSelector />}
      banner={!query && !MobileLayoutStore.enabled && shouldShowEmojiUpsell(channel) && <PremiumUpsellBanner />}
      noResults={<PickerEmptyState title={t`No emojis match your search`} />}
    />
  );
});
