import { t } from "@lingui/core/macro";
import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { ClockCounterClockwiseIcon } from "@phosphor-icons/react/dist/csr/ClockCounterClockwise";
import { UserMinusIcon } from "@phosphor-icons/react/dist/csr/UserMinus";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { RelationshipType } from "@/core/api/constants";
import {
  acceptFriendRequestWithToast,
  cancelFriendRequestWithToast,
  confirmRemoveFriend,
  ignoreFriendRequestWithToast,
  sendFriendRequestWithToast,
} from "@/stores/relationships/friendActions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** The next step of a friendship, from sending a request to removing the friend. With a bot, it can only be ended. */
export const RelationshipMenuItem = observer(function RelationshipMenuItem({
  user,
  danger,
}: {
  user: UserRecord;
  danger?: boolean;
}) {
  const { id, bot } = user;
  if (id === UserStore.currentUserId) return null;
  switch (RelationshipStore.getRelationship(id)?.type) {
    case RelationshipType.FRIEND:
      return (
        <MenuItem danger={danger} icon={<UserMinusIcon weight="fill" />} onClick={() => void confirmRemoveFriend(user)}>
          {t`Remove Friend`}
        </MenuItem>
      );
    case RelationshipType.INCOMING_REQUEST:
      return (
        <>
          {!bot && (
            <MenuItem icon={<CheckCircleIcon weight="fill" />} onClick={() => void acceptFriendRequestWithToast(id)}>
              {t`Accept Friend Request`}
            </MenuItem>
          )}
          <MenuItem icon={<XIcon weight="bold" />} onClick={() => void ignoreFriendRequestWithToast(id)}>
            {t`Ignore Friend Request`}
          </MenuItem>
        </>
      );
    case RelationshipType.OUTGOING_REQUEST:
      return bot ? (
        <MenuItem
          icon={<ClockCounterClockwiseIcon weight="fill" />}
          onClick={() => void cancelFriendRequestWithToast(id)}
        >
          {t`Cancel Friend Request`}
        </MenuItem>
      ) : (
        <MenuItem disabled icon={<UserPlusIcon weight="fill" />}>{t`Friend Request Sent`}</MenuItem>
      );
    case RelationshipType.BLOCKED:
      return null;
    default:
      if (bot || !UserStore.currentUser?.isClaimed()) return null;
      return (
        <MenuItem icon={<UserPlusIcon weight="fill" />} onClick={() => void sendFriendRequestWithToast(id)}>
          {t`Add Friend`}
        </MenuItem>
      );
  }
});
