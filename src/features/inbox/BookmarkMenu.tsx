import { t } from "@lingui/core/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** The phone's menu for a bookmark. It has no reply or edit, which need the message's channel to be open. */
export const BookmarkMenu = observer(function BookmarkMenu(props: { onJump: () => void; onRemove: () => void }) {
  return (
    <MenuGroup>
      <MenuItem icon={<ArrowSquareOutIcon />} onClick={props.onJump}>{t`Jump to Message`}</MenuItem>
      <MenuItem danger icon={<TrashIcon weight="fill" />} onClick={props.onRemove}>{t`Remove Bookmark`}</MenuItem>
    </MenuGroup>
  );
});
