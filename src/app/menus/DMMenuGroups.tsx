import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { UserRecord } from "@/stores/users/UserRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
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

export const DMMenuGroups = observer(function DMMenuGroups({
  channel,
  recipient,
}: {
  channel: ChannelRecord;
  recipient?: UserRecord;
}) {
  const isSheet = useIsMenuSheet();
  const pin = channel.isDM() && <PinDMMenuItem channel={channel} />;
  const close = channel.isDM() && <CloseDMMenuItem channel={channel} danger={isSheet} />;
  const mute = <MuteChannelMenuItem channel={channel} />;
  return (
    <>
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
        {!isSheet && pin}
      </MenuGroup>
      <MenuGroup>
        <FavoriteChannelMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        {recipient && <ViewProfileMenuItem user={recipient} />}
        {recipient && <StartCallMenuItem user={recipient} label={isSheet ? t`Voice Call` : undefined} />}
        {recipient && <PersonalMenuItems user={recipient} />}
        {!isSheet && close}
      </MenuGroup>
      {isSheet && (
        <>
          <MenuGroup>{mute}</MenuGroup>
          <MenuGroup>{pin}</MenuGroup>
        </>
      )}
      {recipient && (
        <MenuGroup>
          <InviteToCommunityMenuItem user={recipient} isFlat={isSheet} />
          <RelationshipMenuItem user={recipient} danger={isSheet} />
          <BlockMenuItem user={recipient} />
        </MenuGroup>
      )}
      <MenuGroup>{isSheet ? close : mute}</MenuGroup>
    </>
  );
});
