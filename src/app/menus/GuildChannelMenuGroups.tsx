import { t } from "@lingui/core/macro";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { observer } from "mobx-react-lite";
import { buildChannelLink } from "@/router/shareLinks";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { InvitePeopleMenuItem } from "./invites/InvitePeopleMenuItem";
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
  async function copyLink() {
    if (!(await copyToClipboard(buildChannelLink(channel.guildId, channel.id), true))) {
      ToastStore.error(t`Failed to copy to clipboard`);
    } else ToastStore.success(isSheet ? t`Channel link copied` : t`Copied to clipboard`);
  }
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
        <MenuItem icon={<LinkIcon weight="bold" />} onClick={() => void copyLink()}>
          {isSheet ? t`Copy Channel Link` : t`Copy Link`}
        </MenuItem>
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
