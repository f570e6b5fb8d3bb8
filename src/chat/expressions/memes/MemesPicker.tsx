import { t } from "@lingui/core/macro";
import type { Icon } from "@phosphor-icons/react";
import { GifIcon } from "@phosphor-icons/react/dist/csr/Gif";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { MusicNoteIcon } from "@phosphor-icons/react/dist/csr/MusicNote";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { untracked } from "mobx";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { FavoriteMemesStore } from "@/stores/memes/FavoriteMemesStore";
import { type MemeFilterType, searchMemes } from "@/stores/memes/searchMemes";
import styles from "../masonry/Masonry.module.css";
import { MasonryGrid } from "../masonry/MasonryGrid";
import { MasonrySkeleton } from "../masonry/MasonrySkeleton";
import { PickerEmptyState } from "../picker/PickerEmptyState";
import { PickerSearchInput } from "../picker/PickerSearchInput";
import { MemeTile } from "./MemeTile";

const getFilters = (): { type: MemeFilterType; name: string; icon?: Icon }[] => [
  { type: "all", name: t({ message: "All", context: "media" }) },
  { type: "image", name: t`Images`, icon: ImageIcon },
  { type: "video", name: t`Videos`, icon: VideoCameraIcon },
  { type: "audio", name: t`Audio`, icon: MusicNoteIcon },
  { type: "gif", name: t`GIFs`, icon: GifIcon },
];

export const MemesPicker = observer(function MemesPicker({ onClose }: { onClose: () => void }) {
  const [searchTerm, setSearchTerm] = useState("");
  const [filter, setFilter] = useState<MemeFilterType>("all");
  const memes = FavoriteMemesStore.memes;
  // Usage isn't observed: inserting several items in a row must not move the tiles under the pointer.
  const found = untracked(() => searchMemes(memes, searchTerm, filter));

  function renderBody() {
    if (!FavoriteMemesStore.fetched) return <MasonrySkeleton />;
    if (memes.length === 0)
      return (
        <PickerEmptyState title={t`No Saved Media`} description={t`Save some media from messages to get started!`} />
      );
    if (found.length === 0)
      return <PickerEmptyState title={t`No Results`} description={t`Try a different search term or filter`} />;
    return (
      <MasonryGrid
        key={`${filter}:${searchTerm}`}
        items={found}
        minColumns={MobileLayoutStore.enabled ? 2 : 1}
        renderItem={(meme, isActive) => <MemeTile meme={meme} isActive={isActive} onClose={onClose} />}
      />
    );
  }

  return (
    <>
      <PickerSearchInput
        value={searchTerm}
        placeholder={t`Search saved media`}
        showBackButton={searchTerm !== "" && !MobileLayoutStore.enabled}
        onChange={setSearchTerm}
      />
      <div className={styles.chips}>
        {getFilters().map(({ type, name, icon: Icon }) => (
          <button
            key={type}
            type="button"
            data-small
            aria-pressed={type === filter}
            className={styles.chip}
            onClick={() => setFilter(type)}
          >
            {Icon && <Icon size={14} />}
            {name}
          </button>
        ))}
      </div>
      {renderBody()}
    </>
  );
});
