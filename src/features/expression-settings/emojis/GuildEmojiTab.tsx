import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import type { Emoji } from "@/core/wire/expressions";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { ExpressionTabLayoutStore } from "@/stores/expressions/ExpressionTabLayoutStore";
import { listGuildEmojis } from "@/stores/expressions/management/guildExpressionActions";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { useSettingsContentKey } from "@/uikit/settings/useSettingsContentKey";
import styles from "../ExpressionSettings.module.css";
import { ExpressionToolbar } from "../ExpressionToolbar";
import { EMOJI_LIMITS } from "../upload/prepareExpressionImage";
import { UploadDropZone } from "../upload/UploadDropZone";
import { formatSlotLimit, UploadSlotInfo } from "../upload/UploadSlotInfo";
import { type ExpressionSource, useGuildExpressions } from "../useGuildExpressions";
import { EmojiListItem } from "./EmojiListItem";
import { uploadEmojiFiles } from "./uploadEmojiFiles";

const SOURCE: ExpressionSource<Emoji> = { fetch: listGuildEmojis, getLive: (id) => EmojiStore.getGuildEmoji(id) };

export const GuildEmojiTab = observer(function GuildEmojiTab({ guildId }: { guildId: Id }) {
  const [query, setQuery] = useState("");
  const { list, found } = useGuildExpressions(SOURCE, guildId, query);
  const { maxStaticEmojis = 50, maxAnimatedEmojis = 50 } = GuildStore.getGuild(guildId) ?? {};
  const animatedCount = list.items.filter(({ animated }) => animated).length;
  const layout = ExpressionTabLayoutStore.emojiLayout;
  useSettingsContentKey(layout);
  const upload = (files: File[]) => void uploadEmojiFiles(guildId, files, () => list.refresh());

  function renderSection(isAnimated: boolean) {
    const emojis = found.filter(({ animated }) => animated === isAnimated);
    const count = emojis.length;
    if (count === 0) return null;
    return (
      <section>
        <h3 className={styles.heading}>
          {isAnimated ? t`Animated Emoji (${count})` : t`Non-Animated Emoji (${count})`}
        </h3>
        {layout === "list" && (
          <div className={`${styles.row} ${styles.note}`}>
            <span>{t`Emoji`}</span>
            <span>{t`Name`}</span>
            <span>{t`Uploaded By`}</span>
          </div>
        )}
        <ul className={layout === "list" ? styles.rows : styles.cards}>
          {emojis.map((emoji) => (
            <EmojiListItem key={emoji.id} guildId={guildId} emoji={emoji} list={list} layout={layout} />
          ))}
        </ul>
      </section>
    );
  }

  return (
    <SettingsTabContainer>
      <div className={styles.page}>
        <p className={styles.description}>{t`Upload and manage custom emojis for your community.`}</p>
        <ExpressionToolbar placeholder={t`Search emojis...`} query={query} onSearch={setQuery}>
          <SegmentedTabs
            ariaLabel={t`Emoji layout`}
            tabs={[
              { id: "list", label: t`Row` },
              { id: "grid", label: t`Grid` },
            ]}
            selectedTab={layout}
            onTabChange={(chosen) => ExpressionTabLayoutStore.setEmojiLayout(chosen)}
          />
        </ExpressionToolbar>
        <UploadSlotInfo
          title={t`Emoji Slots`}
          description={t`Emoji names must be at least 2 characters long and can only contain alphanumeric characters and underscores. Allowed file types: JPEG, PNG, WebP, GIF. We compress images to 128x128 pixels. Maximum size: ${{ size: EMOJI_LIMITS.kilobytes }} KB per emoji.`}
          uploadButtonText={t`Upload Emoji`}
          acceptMultiple
          onFiles={upload}
        >
          <span>{t`Static: ${{ count: list.items.length - animatedCount }} / ${{ limit: formatSlotLimit(maxStaticEmojis) }}`}</span>
          <span>{t`Animated: ${{ count: animatedCount }} / ${{ limit: formatSlotLimit(maxAnimatedEmojis) }}`}</span>
        </UploadSlotInfo>
        <UploadDropZone description={t`Drag and drop emoji files here`} onFiles={upload} />
        {query && list.status === "success" && found.length === 0 && (
          <p className={styles.note}>{t`No emojis found matching your search.`}</p>
        )}
        <FetchedListView
          list={list}
          empty={null}
          errorTitle={t`Failed to load emojis`}
          errorDescription={t`There was an error loading the emojis. Please try again.`}
        >
          {() => (
            <>
              {renderSection(false)}
              {renderSection(true)}
            </>
          )}
        </FetchedListView>
      </div>
    </SettingsTabContainer>
  );
});
