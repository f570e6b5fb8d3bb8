import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { UserMinusIcon } from "@phosphor-icons/react/dist/csr/UserMinus";
import { observer } from "mobx-react-lite";
import { openNicknameModal } from "@/open/people";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { confirmMakeGroupOwner, confirmRemoveFromGroup } from "@/stores/channels/conversationActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { UserStore } from "@/stores/users/UserStore";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** What a group's owner can do with its members, and the entry to change the user's own nickname. */
export const GroupMemberMenuItems = observer(function GroupMemberMenuItems({
  channel,
  user,
}: {
  channel: ChannelRecord;
  user: UserRecord;
}) {
  const isSelf = user.id === UserStore.currentUserId;
  const canManage = channel.ownerId === UserStore.currentUserId && channel.recipientIds.includes(user.id);
  if (!isSelf && !canManage) return null;
  return (
    <>
      {!isSelf && (
        <>
          <MenuItem
            danger
            icon={<UserMinusIcon weight="fill" />}
            onClick={() => void confirmRemoveFromGroup(channel.id, user)}
          >
            {t`Remove from Group`}
          </MenuItem>
          <MenuItem
            danger
            icon={<CrownIcon weight="fill" />}
            onClick={() => void confirmMakeGroupOwner(channel.id, user)}
          >
            {t`Make Group Owner`}
          </MenuItem>
        </>
      )}
      <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void openNicknameModal({ user, group: channel })}>
        {isSelf ? t`Change My Group Nickname` : t`Change Group Nickname`}
      </MenuItem>
    </>
  );
});
