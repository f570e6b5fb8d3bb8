import { t } from "@lingui/core/macro";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { observer } from "mobx-react-lite";
import { openEditGroup, openEditGroupSheet } from "@/open/channels";
import { openGroupInvites } from "@/open/invites";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { confirmLeaveGroup } from "@/stores/channels/conversationActions";
import { UserStore } from "@/stores/users/UserStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { FavoriteChannelMenuItem } from "./items/FavoriteChannelMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { PinDMMenuItem } from "./items/PinDMMenuItem";

export const GroupDMMenuGroups = observer(function GroupDMMenuGroups({ channel }: { channel: ChannelRecord }) {
  const isSheet = useIsMenuSheet();
  const openEdit = isSheet ? openEditGroupSheet : openEditGroup;
  const pin = <PinDMMenuItem channel={channel} />;
  const mute = (
    <MenuGroup>
      <MuteChannelMenuItem channel={channel} />
    </MenuGroup>
  );
  return (
    <>
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
        {!isSheet && pin}
      </MenuGroup>
      <MenuGroup>
        <FavoriteChannelMenuItem channel={channel} />
      </MenuGroup>
      {isSheet && mute}
      <MenuGroup>
        <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void openEdit({ channelId: channel.id })}>
          {t`Edit Group`}
        </MenuItem>
        {channel.ownerId === UserStore.currentUserId && (
          <MenuItem
            icon={<TicketIcon weight="fill" />}
            onClick={() => void openGroupInvites({ channelId: channel.id })}
          >
            {t`Invites`}
          </MenuItem>
        )}
        {isSheet && pin}
      </MenuGroup>
      {!isSheet && mute}
      <MenuGroup>
        <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => void confirmLeaveGroup(channel.id)}>
          {t`Leave Group`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
