import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { setMessageNotifications } from "@/stores/notifications/guildSettingsActions";
import { getNotificationLevelLabel } from "@/stores/notifications/notificationLabels";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";

const INHERIT = 3;
const LEVELS = [INHERIT, 0, 1, 2] as const;

/** Which messages of a community's channel notify. */
export const NotificationLevelSubmenu = observer(function NotificationLevelSubmenu({
  channel,
}: {
  channel: ChannelRecord;
}) {
  const guildId = channel.guildId ?? null;
  const current = UserGuildSettingsStore.getChannelOverride(guildId, channel.id)?.message_notifications ?? INHERIT;
  const describe = (level: number) =>
    level === INHERIT && !channel.parentId ? t`Use Community Default` : getNotificationLevelLabel(level);
  return (
    <MenuItemSubmenu
      icon={<BellIcon weight="fill" />}
      label={t`Notification Settings`}
      hint={describe(current)}
      render={() =>
        LEVELS.map((level) => (
          <MenuItemRadio
            key={level}
            selected={level === current}
            onSelect={() => setMessageNotifications(guildId, level, channel.id, { persistImmediately: true })}
          >
            {describe(level)}
          </MenuItemRadio>
        ))
      }
    />
  );
});
