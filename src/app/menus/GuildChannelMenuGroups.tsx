import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { InvitePeopleMenuItem } from "./invites/InvitePeopleMenuItem";
import { CopyChannelLinkMenuItem } from "./items/CopyChannelLinkMenuItem";
import { DeleteChannelMenuItem } from "./items/DeleteChannelMenuItem";
import { EditChannelMenuItem } from "./items/EditChannelMenuItem";
import { FavoriteChannelMenuItem } from "./items/FavoriteChannelMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { NotificationLevelSubmenu } from "./items/NotificationLevelSubmenu";

export const GuildChannelMenuGroups = observer(function GuildChannelMenuGroups({
  channel,
}: {
  channel: ChannelRecord;
}) {
  const isSheet = useIsMenuSheet();
  return (
    <>
      <MenuGroup>
        <MarkAsReadMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <FavoriteChannelMenuItem channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <InvitePeopleMenuItem guildId={channel.guildId} channelId={channel.id} />
        <CopyChannelLinkMenuItem
          channel={channel}
          label={isSheet ? t`Copy Channel Link` : t`Copy Link`}
          confirmation={isSheet ? t`Channel link copied` : t`Copied to clipboard`}
        />
      </MenuGroup>
      <MenuGroup>
        <MuteChannelMenuItem channel={channel} />
        <NotificationLevelSubmenu channel={channel} />
      </MenuGroup>
      <MenuGroup>
        <EditChannelMenuItem channel={channel} />
        <DeleteChannelMenuItem channel={channel} />
      </MenuGroup>
    </>
  );
});
