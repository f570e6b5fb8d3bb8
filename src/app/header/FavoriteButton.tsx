import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { menu } from "@/uikit/menus/opener";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./header.module.css";

// @icon-weights bold fill

const openMenu = menu(() => import("../menus/FavoriteButtonMenu"));

export const FavoriteButton = observer(function FavoriteButton({ channel }: { channel: ChannelRecord }) {
  if (channel.isPersonalNotes() || !AccessibilityStore.showFavorites) return null;
  const isFavorite = FavoritesStore.getChannel(channel.id) !== undefined;

  function toggle() {
    FavoritesStore.toggleStar(channel);
    ToastStore.success(isFavorite ? t`Channel removed from favorites` : t`Channel added to favorites`);
  }

  return (
    <ChannelHeaderIcon
      icon={StarIcon}
      label={isFavorite ? t`Remove from Favorites` : t`Add to Favorites`}
      isSelected={isFavorite}
      className={styles.spare}
      onClick={toggle}
      onContextMenu={(event) => void openMenu(event)}
    />
  );
});
