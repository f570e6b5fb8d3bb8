import { t } from "@lingui/core/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openFavoriteNickname } from "@/features/navigation/favorites/openers";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { InvitePeopleMenuItem } from "./invites/InvitePeopleMenuItem";
import { EditChannelMenuItem } from "./items/EditChannelMenuItem";
import { MarkAsReadMenuItem } from "./items/MarkAsReadMenuItem";
import { MuteChannelMenuItem } from "./items/MuteChannelMenuItem";
import { NotificationLevelSubmenu } from "./items/NotificationLevelSubmenu";

/** The menu of a row in the favorites. A favorite whose channel is gone can only be removed. */
export const FavoriteChannelContextMenu = observer(function FavoriteChannelContextMenu({
  channelId,
}: {
  channelId: Id;
}) {
  const favorite = FavoritesStore.getChannel(channelId);
  const channel = ChannelStore.getChannel(channelId);
  const guildId = channel?.guildId;
  const otherGroups = [{ id: null, name: t`Uncategorized` }, ...FavoritesStore.categories].filter(
    ({ id }) => id !== favorite?.parentId,
  );

  const changeNickname = () =>
    openFavoriteNickname({
      currentName: favorite?.nickname ?? channel?.name ?? "",
      onSave: (name) => FavoritesStore.setChannelNickname(channelId, name || null),
    });

  function remove() {
    FavoritesStore.removeChannel(channelId);
    ToastStore.success(t`Channel removed from favorites`);
  }

  return (
    <>
      {guildId && (
        <MenuGroup>
          <MarkAsReadMenuItem channel={channel} />
          <InvitePeopleMenuItem guildId={guildId} channelId={channelId} />
        </MenuGroup>
      )}
      {channel && (
        <MenuGroup>
          <MenuItem icon={<PencilIcon weight="fill" />} onClick={() => void changeNickname()}>
            {t`Change Nickname`}
          </MenuItem>
          {guildId && (
            <MenuItem
              icon={<ArrowSquareOutIcon weight="bold" />}
              onClick={() => transitionTo(Routes.guildChannel(guildId, channelId))}
            >
              {t`Open in Community`}
            </MenuItem>
          )}
          {otherGroups.length > 0 && (
            <MenuItemSubmenu
              label={t`Move to`}
              render={() =>
                otherGroups.map(({ id, name }) => (
                  <MenuItem key={id} onClick={() => FavoritesStore.moveChannel(channelId, id)}>
                    {name}
                  </MenuItem>
                ))
              }
            />
          )}
        </MenuGroup>
      )}
      {guildId && (
        <>
          <MenuGroup>
            <MuteChannelMenuItem channel={channel} />
            <NotificationLevelSubmenu channel={channel} />
          </MenuGroup>
          <MenuGroup>
            <EditChannelMenuItem channel={channel} />
          </MenuGroup>
        </>
      )}
      <MenuGroup>
        <MenuItem danger icon={<StarIcon weight="fill" />} onClick={remove}>
          {t`Remove from Favorites`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
