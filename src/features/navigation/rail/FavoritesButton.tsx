import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openFavoritesGuildMenu } from "@/open/navigation";
import { usePath } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { RailItem } from "./RailItem";

export const FavoritesButton = observer(function FavoritesButton() {
  const isSelected = usePath((path) => Routes.isFavoritesRoute(path));
  if (!AccessibilityStore.showFavorites) return null;
  const getChannelId = () => (MobileLayoutStore.enabled ? null : SelectedChannelStore.getValidatedFavoritesChannel());
  return (
    <RailItem
      to={() => Routes.favoritesChannel(getChannelId())}
      name={t`Favorites`}
      isSelected={isSelected}
      onMenu={(event) => openFavoritesGuildMenu(event)}
    >
      <StarIcon size={22} weight="fill" />
    </RailItem>
  );
});
