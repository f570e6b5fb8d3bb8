import { t } from "@lingui/core/macro";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { openEditGroup, openEditGroupSheet } from "@/open/channels";
import { openGroupInvites } from "@/open/invites";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { UserStore } from "@/stores/users/UserStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** The entries "Edit Group" and, for the owner, "Invites", with `children` between them. */
export const GroupMenuItems = observer(function GroupMenuItems(props: {
  channel: ChannelRecord;
  children?: ReactNode;
}) {
  const { id: channelId, ownerId } = props.channel;
  const openEdit = useIsMenuSheet() ? openEditGroupSheet : openEditGroup;
  return (
    <>
      <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void openEdit({ channelId })}>
        {t`Edit Group`}
      </MenuItem>
      {props.children}
      {ownerId === UserStore.currentUserId && (
        <MenuItem icon={<TicketIcon weight="fill" />} onClick={() => void openGroupInvites({ channelId })}>
          {t`Invites`}
        </MenuItem>
      )}
    </>
  );
});
