import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";
import { openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";

export const openAddFavoriteChannel = modal(() => import("./dialogs/AddFavoriteChannelModal"));
export const openCreateFavoriteCategory = modal(() => import("./dialogs/CreateFavoriteCategoryModal"));
export const openFavoriteNickname = modal(() => import("./dialogs/FavoriteNicknameModal"));
export const openFavoritesHeaderMenu = menu(() => import("./menus/FavoritesListMenu"), openContextMenuBelow);
export const openFavoritesListMenu = menu(() => import("./menus/FavoritesListMenu"));
export const openFavoriteCategoryMenu = menu(() => import("./menus/FavoriteCategoryContextMenu"));

export function openHideFavoritesModal(onHidden?: () => void): void {
  const [tab, section] = [t`Look & Feel`, t`Favorites`];
  void openConfirm({
    title: t`Hide Favorites`,
    description: (
      <Trans>
        This will hide all favorites-related UI elements including buttons and menu items. Your existing favorites will
        be preserved and can be re-enabled anytime from{" "}
        <strong>
          User Settings → {tab} → {section}
        </strong>
        .
      </Trans>
    ),
    primaryText: t`Hide Favorites`,
    onPrimary() {
      AccessibilityStore.updateSettings({ showFavorites: false });
      onHidden?.();
    },
  });
}
