import { t } from "@lingui/core/macro";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { observer } from "mobx-react-lite";
import { confirmBlockUser, confirmUnblockUser, unblockUserWithToast } from "@/stores/relationships/friendActions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const BlockMenuItem = observer(function BlockMenuItem({
  user,
  confirmsUnblock,
}: {
  user: UserRecord;
  confirmsUnblock?: boolean;
}) {
  if (user.id === UserStore.currentUserId) return null;
  const icon = <ProhibitIcon weight="bold" />;
  return RelationshipStore.isBlocked(user.id) ? (
    <MenuItem
      icon={icon}
      onClick={() => void (confirmsUnblock ? confirmUnblockUser(user) : unblockUserWithToast(user.id))}
    >
      {t`Unblock`}
    </MenuItem>
  ) : (
    <MenuItem danger icon={icon} onClick={() => void confirmBlockUser(user)}>{t`Block`}</MenuItem>
  );
});
