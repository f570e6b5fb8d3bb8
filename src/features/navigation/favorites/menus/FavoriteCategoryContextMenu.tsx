import { t } from "@lingui/core/macro";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { PlusCircleIcon } from "@phosphor-icons/react/dist/csr/PlusCircle";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { type FavoriteCategory, FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openAddFavoriteChannel, openFavoriteNickname } from "../openers";

export const FavoriteCategoryContextMenu = observer(function FavoriteCategoryContextMenu({
  category: { id, name },
}: {
  category: FavoriteCategory;
}) {
  const rename = () =>
    openFavoriteNickname({ currentName: name, onSave: (next) => FavoritesStore.renameCategory(id, next) });
  return (
    <>
      <MenuGroup>
        <MenuItem
          icon={<PlusCircleIcon weight="fill" />}
          onClick={() => void openAddFavoriteChannel({ categoryId: id })}
        >
          {t`Add Channel`}
        </MenuItem>
        <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void rename()}>
          {t`Rename Category`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItem onClick={() => FavoritesStore.toggleCategoryCollapsed(id)}>
          {FavoritesStore.collapsedCategories.has(id) ? t`Expand Category` : t`Collapse Category`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItem danger icon={<TrashIcon weight="fill" />} onClick={() => FavoritesStore.removeCategory(id)}>
          {t`Delete Category`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
