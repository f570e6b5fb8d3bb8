import { t } from "@lingui/core/macro";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { SignOutIcon } from "@phosphor-icons/react/dist/csr/SignOut";
import { TicketIcon } from "@phosphor-icons/react/dist/csr/Ticket";
import { observer } from "mobx-react-lite";
import { openEditGroup } from "@/open/channels";
import { openGroupInvites } from "@/open/invites";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { confirmLeaveGroup } from "@/stores/channels/conversationActions";
import { UserStore } from "@/stores/users/UserStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { FavoriteChannelMenuItem } from "./items/FavoriteChannelMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { PinDMMenuItem } from "./items/PinDMMenuItem";

export const GroupDMMenuGroups = observer(function GroupDMMenuGroups({ channel }: { channel: ChannelRecord }) {
  return (
    <>
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
        <PinDMMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <FavoriteChannelMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void openEditGroup({ channelId: channel.id })}>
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
      </MenuGroup>
      <MenuGroup>
        <MuteChannelMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <MenuItem danger icon={<SignOutIcon weight="fill" />} onClick={() => void confirmLeaveGroup(channel.id)}>
          {t`Leave Group`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
