import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { ChannelContextMenu } from "@/app/menus/ChannelContextMenu";
import { CopyIdMenuItem } from "@/app/menus/items/CopyIdMenuItem";
import { DebugMenuItem } from "@/app/menus/items/DebugMenuItem";
import { MarkAsReadMenuItem } from "@/app/menus/items/MarkAsReadMenuItem";
import { openAddFriendsToGroup } from "@/open/channels";
import { openGuildNotificationSettings } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { hasRoomForFriends } from "../GroupButton";

/** The channel's own menu, with what the desktop header has as buttons. */
export const ChannelDetailsMenu = observer(function ChannelDetailsMenu({ channel }: { channel: ChannelRecord }) {
  const { guildId } = channel;
  if (channel.isPersonalNotes()) {
    return (
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
        <DebugMenuItem kind="channel" record={channel} />
        <CopyIdMenuItem kind="channel" id={channel.id} namesClipboard />
      </MenuGroup>
    );
  }
  return (
    <>
      {hasRoomForFriends(channel) && (
        <MenuGroup>
          <MenuItem
            icon={<UserPlusIcon weight="fill" />}
            onClick={() => void openAddFriendsToGroup({ channelId: channel.id })}
          >
            {t`Add Friends to Group`}
          </MenuItem>
        </MenuGroup>
      )}
      <ChannelContextMenu channelId={channel.id} namesClipboard />
      {guildId && (
        <MenuGroup>
          <MenuItem icon={<BellIcon weight="fill" />} onClick={() => void openGuildNotificationSettings({ guildId })}>
            {t`Open Community Notification Settings`}
          </MenuItem>
        </MenuGroup>
      )}
    </>
  );
});
