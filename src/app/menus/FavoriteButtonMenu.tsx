import { t } from "@lingui/core/macro";
import { EyeSlashIcon } from "@phosphor-icons/react/dist/csr/EyeSlash";
import { observer } from "mobx-react-lite";
import { openHideFavoritesModal } from "@/features/navigation/favorites/openers";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const FavoriteButtonMenu = observer(function FavoriteButtonMenu() {
  return (
    <MenuGroup>
      <MenuItem
        danger
        icon={<EyeSlashIcon weight="fill" />}
        onClick={() => openHideFavoritesModal()}
      >{t`Hide Favorites`}</MenuItem>
    </MenuGroup>
  );
});
