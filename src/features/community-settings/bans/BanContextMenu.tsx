/*
 * Shows the menu of one ban, with items to view its details and to revoke it, and one to copy the
 * user's id when the menu appears as a sheet. The menu doesn't revoke anything itself: it calls
 * onRevoke, and passes the same callback to the details modal, so both ways end in the same place.
 */
import { t } from "@lingui/core/macro";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { IdentificationCardIcon } from "@phosphor-icons/react/dist/csr/IdentificationCard";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { observer } from "mobx-react-lite";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { modal } from "@/uikit/modals/opener";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { BanUser } from "./BanUser";
import type { BanProps } from "./confirmRevokeBan";

/**
 * The dynamic import lets a bundler keep the modal's code apart from the menu's.
 */
const openBanDetails = modal(() => import("./BanDetailsModal"));

export const BanContextMenu = observer(function BanContextMenu({ ban, onRevoke }: BanProps) {
  // Decides whether the item for copying the id is rendered.
  const isSheet = useIsMenuSheet();
  return (
    <>
      <MenuSheetHeader>
        <BanUser ban={ban} />
      </MenuSheetHeader>
      <MenuGroup>
        <MenuItem
          icon={<EyeIcon weight="bold" />}
          onClick={() => void openBanDetails({ ban, onRevoke })}
        >{t`View Details`}</MenuItem>
      </MenuGroup>
      {isSheet && (
        <MenuGroup>
          <MenuItem
            icon={<IdentificationCardIcon weight="bold" />}
            onClick={() => void copyToClipboard(ban.user.id, true)}
          >{t`Copy User ID`}</MenuItem>
        </MenuGroup>
      )}
      <MenuGroup>
        <MenuItem danger icon={<ProhibitIcon weight="bold" />} onClick={onRevoke}>{t`Revoke Ban`}</MenuItem>
      </MenuGroup>
    </>
  );
});
