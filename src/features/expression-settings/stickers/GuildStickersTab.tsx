import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import type { Sticker } from "@/core/wire/expressions";
import { ExpressionTabLayoutStore } from "@/stores/expressions/ExpressionTabLayoutStore";
import { GuildStickerStore } from "@/stores/expressions/GuildStickerStore";
import { listGuildStickers } from "@/stores/expressions/management/guildExpressionActions";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { modal } from "@/uikit/modals/opener";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { useSettingsContentKey } from "@/uikit/settings/useSettingsContentKey";
import { classes } from "@/uikit/styles/classes";
import styles from "../ExpressionSettings.module.css";
import { ExpressionToolbar } from "../ExpressionToolbar";
import { STICKER_LIMITS } from "../upload/prepareExpressionImage";
import { UploadDropZone } from "../upload/UploadDropZone";
import { formatSlotLimit, UploadSlotInfo } from "../upload/UploadSlotInfo";
import { type ExpressionSource, useGuildExpressions } from "../useGuildExpressions";
import { StickerGridItem } from "./StickerGridItem";

const openAddSticker = modal(() => import("./AddGuildStickerModal"));

const SOURCE: ExpressionSource<Sticker> = {
  fetch: listGuildStickers,
  getLive: (id) => GuildStickerStore.getGuildStickers(id),
};

export const GuildStickersTab = observer(function GuildStickersTab({ guildId }: { guildId: Id }) {
  const [query, setQuery] = useState("");
  const { list, found } = useGuildExpressions(SOURCE, guildId, query);
  const density = ExpressionTabLayoutStore.stickerViewMode;
  useSettingsContentKey(density);
  const refresh = () => void list.refresh();
  const upload = ([file]: File[]) => void openAddSticker({ guildId, file: file!, onSuccess: refresh });

  return (
    <SettingsTabContainer>
      <div className={styles.page}>
        <p className={styles.description}>{t`Upload and manage custom stickers for your community.`}</p>
        <ExpressionToolbar placeholder={t`Search stickers...`} query={query} onSearch={setQuery}>
          <SegmentedTabs
            ariaLabel={t`Sticker density`}
            tabs={[
              { id: "cozy", label: t`Cozy` },
              { id: "compact", label: t`Compact` },
            ]}
            selectedTab={density}
            onTabChange={(chosen) => ExpressionTabLayoutStore.setStickerViewMode(chosen)}
          />
        </ExpressionToolbar>
        <UploadSlotInfo
          title={t`Sticker Slots`}
          description={t`Stickers must be exactly 320x320 pixels and no larger than ${{ size: STICKER_LIMITS.kilobytes }} KB, but we automatically resize and compress images for you. Allowed file types: JPEG, PNG, WebP, GIF.`}
          uploadButtonText={t`Upload Sticker`}
          acceptMultiple={false}
          onFiles={upload}
        >
          <bdi dir="ltr">
            {list.items.length} / {formatSlotLimit(GuildStore.getGuild(guildId)?.maxStickers ?? 50)}
          </bdi>
        </UploadSlotInfo>
        <UploadDropZone description={t`Drag and drop a sticker file here (one at a time)`} onFiles={upload} />
        {query && list.status === "success" && found.length === 0 && (
          <StatusSlate
            Icon={MagnifyingGlassIcon}
            title={t`No Stickers Found`}
            description={t`No stickers found matching your search.`}
          />
        )}
        <FetchedListView
          list={list}
          empty={null}
          errorTitle={t`Failed to load stickers`}
          errorDescription={t`There was an error loading the stickers. Please try again.`}
        >
          {() => (
            <ul className={classes(styles.cards, density === "cozy" && styles.cozy)}>
              {found.map((sticker) => (
                <StickerGridItem key={sticker.id} guildId={guildId} sticker={sticker} onSuccess={refresh} />
              ))}
            </ul>
          )}
        </FetchedListView>
      </div>
    </SettingsTabContainer>
  );
});
