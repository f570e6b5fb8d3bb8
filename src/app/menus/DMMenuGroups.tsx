import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { InviteToCommunityMenuItem } from "./invites/InviteToCommunityMenuItem";
import { BlockMenuItem } from "./items/BlockMenuItem";
import { CloseDMMenuItem } from "./items/CloseDMMenuItem";
import { FavoriteChannelMenuItem } from "./items/FavoriteChannelMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { PersonalMenuItems } from "./items/PersonalMenuItems";
import { PinDMMenuItem } from "./items/PinDMMenuItem";
import { RelationshipMenuItem } from "./items/RelationshipMenuItem";
import { ViewProfileMenuItem } from "./items/ViewProfileMenuItem";
import { StartCallMenuItem } from "./voice/StartCallMenuItem";

export function DMMenuGroups({ channel, recipient }: { channel: ChannelRecord; recipient?: UserRecord }) {
  return (
    <>
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
        {channel.isDM() && <PinDMMenuItem channel={channel} />}
      </MenuGroup>
      <MenuGroup>
        <FavoriteChannelMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        {recipient && <ViewProfileMenuItem user={recipient} />}
        {recipient && <StartCallMenuItem user={recipient} />}
        {recipient && <PersonalMenuItems user={recipient} />}
        {channel.isDM() && <CloseDMMenuItem channel={channel} />}
      </MenuGroup>
      {recipient && (
        <MenuGroup>
          <InviteToCommunityMenuItem user={recipient} />
          <RelationshipMenuItem user={recipient} />
          <BlockMenuItem user={recipient} />
        </MenuGroup>
      )}
      <MenuGroup>
        <MuteChannelMenuItem channel={channel} />
      </MenuGroup>
    </>
  );
}
