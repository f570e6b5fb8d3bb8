import { Trans } from "@lingui/react/macro";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { confirmDeleteMeme, openEditFavoriteMeme } from "./memeDialogs";

export function MemeMenu({ meme }: { meme: FavoriteMeme }) {
  return (
    <MenuGroup>
      <MenuItem icon={<PencilSimpleIcon size={18} />} onClick={() => void openEditFavoriteMeme({ meme })}>
        <Trans>Edit Saved Media</Trans>
      </MenuItem>
      <MenuItem danger icon={<TrashIcon size={18} />} onClick={() => void confirmDeleteMeme(meme)}>
        <Trans>Delete Saved Media</Trans>
      </MenuItem>
    </MenuGroup>
  );
}
