import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { FavoriteChannelMenuItem } from "./items/FavoriteChannelMenuItem";
import { GroupMenuItems } from "./items/GroupMenuItems";
import { LeaveGroupMenuItem } from "./items/LeaveGroupMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { PinDMMenuItem } from "./items/PinDMMenuItem";

export const GroupDMMenuGroups = observer(function GroupDMMenuGroups({ channel }: { channel: ChannelRecord }) {
  const isSheet = useIsMenuSheet();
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
        <GroupMenuItems channel={channel} />
        {isSheet && pin}
      </MenuGroup>
      {!isSheet && mute}
      <MenuGroup>
        <LeaveGroupMenuItem channel={channel} />
      </MenuGroup>
    </>
  );
});
