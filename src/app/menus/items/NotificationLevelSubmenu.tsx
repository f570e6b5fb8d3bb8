import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { observer } from "mobx-react-lite";
import { openGuildNotificationSettings } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import {
  getNotificationLevelLabel,
  INHERIT_LEVEL,
  NOTIFICATION_LEVELS,
} from "@/stores/notifications/notificationLabels";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { getNotificationLevels } from "./getNotificationLevels";

/** Chooses which messages of a channel or category notify. It also opens the community's notification settings. */
export const NotificationLevelSubmenu = observer(function NotificationLevelSubmenu({
  channel,
}: {
  channel: ChannelRecord;
}) {
  const isSheet = useIsMenuSheet();
  const { guildId, parentId } = channel;
  if (!guildId) return null;
  const { own, inherited, bind } = getNotificationLevels(channel, guildId);
  const openSettings = channel.isGuildCategory() ? undefined : () => void openGuildNotificationSettings({ guildId });

  return (
    <MenuItemSubmenu
      icon={<BellIcon weight="fill" />}
      label={t`Notification Settings`}
      hint={getNotificationLevelLabel(own === INHERIT_LEVEL ? inherited : own)}
      onTriggerSelect={isSheet ? undefined : openSettings}
      render={() => (
        <>
          <MenuGroup>
            <MenuItemRadio {...bind(INHERIT_LEVEL)} hint={getNotificationLevelLabel(inherited)}>
              {parentId ? t`Category Default` : t`Community Default`}
            </MenuItemRadio>
            {NOTIFICATION_LEVELS.map((level) => (
              <MenuItemRadio key={level} {...bind(level)}>
                {getNotificationLevelLabel(level)}
              </MenuItemRadio>
            ))}
          </MenuGroup>
          {isSheet && openSettings && (
            <MenuGroup>
              <MenuItem onClick={openSettings}>{t`Open Community Notification Settings`}</MenuItem>
            </MenuGroup>
          )}
        </>
      )}
    />
  );
});
