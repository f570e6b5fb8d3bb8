import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import {
  acceptFriendRequestWithToast,
  cancelFriendRequestWithToast,
  confirmIgnoreFriendRequest,
} from "@/stores/relationships/friendActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ViewProfileMenuItem } from "./items/ViewProfileMenuItem";

/** The menu of a pending request on phones. */
export const FriendRequestMenu = observer(function FriendRequestMenu({
  user,
  isIncoming,
}: {
  user: UserRecord;
  isIncoming: boolean;
}) {
  const refuse = () => (isIncoming ? confirmIgnoreFriendRequest(user) : cancelFriendRequestWithToast(user.id));
  return (
    <>
      <MenuGroup>
        <ViewProfileMenuItem user={user} />
      </MenuGroup>
      <MenuGroup>
        {isIncoming && (
          <MenuItem icon={<CheckIcon weight="bold" />} onClick={() => void acceptFriendRequestWithToast(user.id)}>
            {t`Accept`}
          </MenuItem>
        )}
        <MenuItem danger icon={<XIcon weight="bold" />} onClick={() => void refuse()}>
          {isIncoming ? t`Ignore` : t`Cancel Request`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
