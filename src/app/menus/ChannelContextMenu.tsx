import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { useCloseMenuWithout } from "@/uikit/menus/useCloseMenuWithout";
import { DMMenuGroups } from "./DMMenuGroups";
import { GroupDMMenuGroups } from "./GroupDMMenuGroups";
import { GuildChannelMenuGroups } from "./GuildChannelMenuGroups";
import { CopyIdMenuItem } from "./items/CopyIdMenuItem";
import { DebugMenuItem } from "./items/DebugMenuItem";
import { MenuTitle } from "./MenuTitle";

/** The menu of any channel. It closes if the channel is deleted or hidden. */
export const ChannelContextMenu = observer(function ChannelContextMenu({ channelId }: { channelId: Id }) {
  const channel = ChannelStore.getChannel(channelId);
  const recipient = UserStore.getUser(channel?.getRecipientId());
  useCloseMenuWithout(channel);
  if (!channel) return null;

  const picture = channel.isPrivate() ? (
    <ChannelAvatar channel={channel} size={40} />
  ) : (
    <ChannelIcon channel={channel} size={24} />
  );
  return (
    <>
      <MenuSheetHeader>
        <MenuTitle picture={picture} detail={recipient?.tag}>
          {getChannelDisplayName(channel)}
        </MenuTitle>
      </MenuSheetHeader>
      {!channel.isPrivate() ? (
        <GuildChannelMenuGroups channel={channel} />
      ) : channel.isGroupDM() ? (
        <GroupDMMenuGroups channel={channel} />
      ) : (
        <DMMenuGroups channel={channel} recipient={recipient} />
      )}
      <MenuGroup>
        {recipient && <DebugMenuItem kind="user" record={recipient} />}
        <DebugMenuItem kind="channel" record={channel} />
      </MenuGroup>
      <MenuGroup>
        {recipient && <CopyIdMenuItem kind="user" id={recipient.id} />}
        <CopyIdMenuItem kind="channel" id={channel.id} />
      </MenuGroup>
    </>
  );
});
