import type { Id } from "@/core/wire/common";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { InvitePeopleMenuItem } from "../invites/InvitePeopleMenuItem";
import { CreateChannelMenuItems } from "./CreateChannelMenuItems";
import { HideMutedChannelsMenuItem } from "./HideMutedChannelsMenuItem";

/** The menu of the empty space in a community's channel list. */
export function ChannelListContextMenu({ guildId }: { guildId: Id }) {
  return (
    <>
      <MenuGroup>
        <HideMutedChannelsMenuItem guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        <CreateChannelMenuItems guildId={guildId} />
      </MenuGroup>
      <MenuGroup>
        <InvitePeopleMenuItem guildId={guildId} />
      </MenuGroup>
    </>
  );
}
