import { t } from "@lingui/core/macro";
import { HouseIcon } from "@phosphor-icons/react/dist/csr/House";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { observer } from "mobx-react-lite";
import { openAddGuildModal } from "@/open/invites";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const AddGuildMenu = observer(function AddGuildMenu() {
  return (
    <MenuGroup>
      <MenuItem
        icon={<HouseIcon weight="fill" />}
        onClick={() => void openAddGuildModal({ initialView: "create_guild" })}
      >
        {t`Create Community`}
      </MenuItem>
      <MenuItem icon={<LinkIcon weight="bold" />} onClick={() => void openAddGuildModal({ initialView: "join_guild" })}>
        {t`Join Community`}
      </MenuItem>
    </MenuGroup>
  );
});
