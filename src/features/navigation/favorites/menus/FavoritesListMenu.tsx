import { t } from "@lingui/core/macro";
import { FolderPlusIcon } from "@phosphor-icons/react/dist/csr/FolderPlus";
import { PlusCircleIcon } from "@phosphor-icons/react/dist/csr/PlusCircle";
import { observer } from "mobx-react-lite";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { openAddFavoriteChannel, openCreateFavoriteCategory } from "../openers";
import { FavoritesGuildContextMenu } from "./FavoritesGuildContextMenu";

/** The menu of the favorites' header and of the empty space in their list. */
export const FavoritesListMenu = observer(function FavoritesListMenu() {
  const isSheet = useIsMenuSheet();
  return (
    <>
      <MenuGroup>
        <MenuItem icon={<PlusCircleIcon weight="fill" />} onClick={() => void openAddFavoriteChannel()}>
          {t`Add Channel`}
        </MenuItem>
        <MenuItem icon={<FolderPlusIcon weight="fill" />} onClick={() => void openCreateFavoriteCategory()}>
          {t`Create Category`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItemCheckbox
          checked={FavoritesStore.hideMutedChannels}
          onChange={(isOn) => FavoritesStore.setHideMutedChannels(isOn)}
        >
          {t`Hide Muted Channels`}
        </MenuItemCheckbox>
      </MenuGroup>
      {isSheet && <FavoritesGuildContextMenu />}
    </>
  );
});
