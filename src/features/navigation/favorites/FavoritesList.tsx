import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { type FavoriteCategory, FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { Scroller } from "@/uikit/layout/Scroller";
import { onDemand } from "@/uikit/util/onDemand";
import { CategoryRow } from "../channels/CategoryRow";
import styles from "../channels/ChannelList.module.css";
import { TOP_ZONE } from "../channels/dropZones";
import { GuildNavbarSkeleton } from "../GuildNavbarSkeleton";
import { FavoriteChannelItem } from "./FavoriteChannelItem";
import { FavoritesWelcomeSection } from "./FavoritesWelcomeSection";
import { openAddFavoriteChannel, openFavoriteCategoryMenu, openFavoritesListMenu } from "./openers";

const FavoritesDrag = onDemand(() => import("./FavoritesDrag"));

/** The favorites without a category, then each category with its favorites. */
export const FavoritesList = observer(function FavoritesList({ openChannelId }: { openChannelId: Id | undefined }) {
  const list = useRef<HTMLElement>(null);
  const { hasAnyFavorites } = FavoritesStore;

  const renderFavorites = (categoryId: string | null) =>
    FavoritesStore.getChannelsInCategory(categoryId)
      .filter(({ channelId }) => !FavoritesStore.isHidden(channelId))
      .map((favorite) => (
        <FavoriteChannelItem
          key={favorite.channelId}
          favorite={favorite}
          isActive={favorite.channelId === openChannelId}
        />
      ));

  function renderCategory(category: FavoriteCategory) {
    const categoryId = category.id;
    const isCollapsed = FavoritesStore.collapsedCategories.has(categoryId);
    const heading = (
      <CategoryRow
        key={categoryId}
        category={category}
        isCollapsed={isCollapsed}
        onToggle={() => FavoritesStore.toggleCategoryCollapsed(categoryId)}
        onMenu={(event) => openFavoriteCategoryMenu(event, { category }, { title: category.name })}
        actions={
          <NavRowButton aria-label={t`Add Channel`} onClick={() => void openAddFavoriteChannel({ categoryId })}>
            <PlusIcon size={16} weight="bold" />
          </NavRowButton>
        }
      />
    );
    return isCollapsed ? [heading] : [heading, ...renderFavorites(categoryId)];
  }

  return (
    <nav
      ref={list}
      className={styles.list}
      aria-label={hasAnyFavorites ? t`Favorites` : t`Empty favorites`}
      onPointerEnter={FavoritesDrag.preload}
      onFocusCapture={FavoritesDrag.preload}
    >
      <Scroller className={styles.scroller} onContextMenu={(event) => void openFavoritesListMenu(event)}>
        <div className={styles.topZone} data-row-id={TOP_ZONE} />
        {hasAnyFavorites ? (
          [...renderFavorites(null), ...FavoritesStore.categories.flatMap(renderCategory)]
        ) : MobileLayoutStore.enabled || openChannelId ? (
          // Here, no page beside the list explains what favorites are.
          <FavoritesWelcomeSection />
        ) : (
          <GuildNavbarSkeleton withoutHeader />
        )}
      </Scroller>
      {!MobileLayoutStore.enabled && FavoritesDrag.isLoaded() && <FavoritesDrag list={list} />}
    </nav>
  );
});
