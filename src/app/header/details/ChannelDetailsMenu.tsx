import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { InvitePeopleMenuItem } from "@/app/menus/invites/InvitePeopleMenuItem";
import { CloseDMMenuItem } from "@/app/menus/items/CloseDMMenuItem";
import { CopyChannelLinkMenuItem } from "@/app/menus/items/CopyChannelLinkMenuItem";
import { CopyIdMenuItem } from "@/app/menus/items/CopyIdMenuItem";
import { DebugMenuItem } from "@/app/menus/items/DebugMenuItem";
import { DeleteChannelMenuItem } from "@/app/menus/items/DeleteChannelMenuItem";
import { EditChannelMenuItem } from "@/app/menus/items/EditChannelMenuItem";
import { FavoriteChannelMenuItem } from "@/app/menus/items/FavoriteChannelMenuItem";
import { GroupMenuItems } from "@/app/menus/items/GroupMenuItems";
import { LeaveGroupMenuItem } from "@/app/menus/items/LeaveGroupMenuItem";
import { MarkAsReadMenuItem } from "@/app/menus/items/MarkAsReadMenuItem";
import { NotificationLevelSubmenu } from "@/app/menus/items/NotificationLevelSubmenu";
import { PinDMMenuItem } from "@/app/menus/items/PinDMMenuItem";
import type { Id } from "@/core/wire/common";
import { openAddFriendsToGroup } from "@/open/channels";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserStore } from "@/stores/users/UserStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { useCloseMenuWithout } from "@/uikit/menus/useCloseMenuWithout";
import { hasRoomForFriends } from "../GroupButton";

/** The menu of the "More" button. It closes if the channel is deleted or hidden. */
export const ChannelDetailsMenu = observer(function ChannelDetailsMenu({ channelId }: { channelId: Id }) {
  const channel = ChannelStore.getChannel(channelId);
  useCloseMenuWithout(channel);
  if (!channel) return null;

  const { guildId } = channel;
  const recipient = UserStore.getUser(channel.getRecipientId());
  return (
    <>
      <MenuGroup>
        {!channel.isPersonalNotes() && <FavoriteChannelMenuItem channel={channel} />}
        <MarkAsReadMenuItem channel={channel} />
        {(channel.isDM() || channel.isGroupDM()) && <PinDMMenuItem channel={channel} />}
        {guildId && (
          <>
            <InvitePeopleMenuItem guildId={guildId} channelId={channelId} />
            <CopyChannelLinkMenuItem
              channel={channel}
              label={t`Copy Link`}
              confirmation={t`Link copied to clipboard`}
            />
            <NotificationLevelSubmenu channel={channel} />
          </>
        )}
      </MenuGroup>
      {channel.isGroupDM() && (
        <MenuGroup>
          <GroupMenuItems channel={channel}>
            {hasRoomForFriends(channel) && (
              <MenuItem icon={<UserPlusIcon weight="fill" />} onClick={() => void openAddFriendsToGroup({ channelId })}>
                {t`Add Friends to Group`}
              </MenuItem>
            )}
          </GroupMenuItems>
        </MenuGroup>
      )}
      <MenuGroup>
        {guildId && <EditChannelMenuItem channel={channel} />}
        {guildId && <DeleteChannelMenuItem channel={channel} />}
        {channel.isDM() && <CloseDMMenuItem channel={channel} danger />}
        {channel.isGroupDM() && <LeaveGroupMenuItem channel={channel} />}
      </MenuGroup>
      <MenuGroup>
        <DebugMenuItem kind="channel" record={channel} />
        {recipient && <DebugMenuItem kind="user" record={recipient} />}
        {recipient && <CopyIdMenuItem kind="user" id={recipient.id} hasLongConfirmation />}
        <CopyIdMenuItem kind="channel" id={channelId} hasLongConfirmation />
      </MenuGroup>
    </>
  );
});
