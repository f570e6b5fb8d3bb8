import { plural, t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { SnowflakeIcon } from "@phosphor-icons/react/dist/csr/Snowflake";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { deleteChannel } from "@/stores/channels/channelActions";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import {
  getCategoryIds,
  persistChannelOverride,
  toggleCategoriesCollapsed,
} from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { useCloseMenuWithout } from "@/uikit/menus/useCloseMenuWithout";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { DebugMenuItem } from "../items/DebugMenuItem";
import { EditChannelMenuItem } from "../items/EditChannelMenuItem";
import { MuteMenuItem } from "../items/MuteMenuItem";
import { NotificationLevelSubmenu } from "../items/NotificationLevelSubmenu";

function confirmDelete({ id, name: categoryName = "" }: ChannelRecord, channelCount: number) {
  void openConfirm({
    title: t`Delete Category`,
    description: plural(channelCount, {
      0: `Are you sure you want to delete the category "${categoryName}"? This cannot be undone.`,
      one: `Are you sure you want to delete the category "${categoryName}"? All # channel inside will be moved to the top of the channel list.`,
      other: `Are you sure you want to delete the category "${categoryName}"? All # channels inside will be moved to the top of the channel list.`,
    }),
    primaryText: t`Delete Category`,
    onPrimary: () =>
      deleteChannel(id).then(
        () => ToastStore.success(t`Category deleted`),
        (error) => toastFailure(error, t`Failed to delete category`),
      ),
  });
}

export const CategoryContextMenu = observer(function CategoryContextMenu({
  guildId,
  categoryId,
}: {
  guildId: Id;
  categoryId: Id;
}) {
  const category = ChannelStore.getChannel(categoryId);
  useCloseMenuWithout(category);
  if (!category) return null;

  const childIds = ChannelStore.getGuildChannels(guildId).flatMap(({ id, parentId }) =>
    parentId === categoryId ? id : [],
  );
  const bindCollapsed = (ids: Id[]) => ({
    closeOnChange: true,
    checked: ids.every((id) => UserGuildSettingsStore.isChannelCollapsed(guildId, id)),
    onChange: () => toggleCategoriesCollapsed(guildId, ids),
  });

  return (
    <>
      <MenuGroup>
        <MenuItem
          disabled={!childIds.some((id) => ReadStateStore.hasUnread(id))}
          icon={<CheckIcon weight="bold" />}
          onClick={() => void ReadStateStore.ackMany(childIds)}
        >
          {t`Mark as Read`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItemCheckbox {...bindCollapsed([categoryId])}>{t`Collapse Category`}</MenuItemCheckbox>
        <MenuItemCheckbox {...bindCollapsed(getCategoryIds(guildId))}>{t`Collapse All Categories`}</MenuItemCheckbox>
      </MenuGroup>
      <MenuGroup>
        <MuteMenuItem
          labels={{ mute: t`Mute Category`, unmute: t`Unmute Category` }}
          current={UserGuildSettingsStore.getChannelOverride(guildId, categoryId)}
          onChange={(mute) =>
            persistChannelOverride(guildId, categoryId, mute.muted ? { ...mute, collapsed: true } : mute)
          }
        />
        <NotificationLevelSubmenu channel={category} />
      </MenuGroup>
      <MenuGroup>
        <EditChannelMenuItem channel={category} />
        {getChannelActions(category).canDelete && (
          <MenuItem danger icon={<TrashIcon weight="fill" />} onClick={() => confirmDelete(category, childIds.length)}>
            {t`Delete Category`}
          </MenuItem>
        )}
      </MenuGroup>
      <MenuGroup>
        <MenuItem icon={<SnowflakeIcon />} onClick={() => void copyToClipboard(categoryId)}>
          {t`Copy Category ID`}
        </MenuItem>
        <DebugMenuItem kind="channel" record={category} />
      </MenuGroup>
    </>
  );
});
