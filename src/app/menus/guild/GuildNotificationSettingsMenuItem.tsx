import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openGuildNotificationSettings } from "@/open/navigation";
import { saveGuildSettings } from "@/stores/notifications/guildSettingsActions";
import { getNotificationLevelLabel } from "@/stores/notifications/notificationLabels";
import type { SettingsChanges } from "@/stores/notifications/UserGuildSettingsStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";

const LEVELS = [0, 1, 2] as const;

const getSwitches = () =>
  [
    ["suppress_everyone", t`Suppress @everyone and @here`],
    ["suppress_roles", t`Suppress All Role @mentions`],
    ["mobile_push", t`Mobile Push Notifications`],
  ] as const;

export const GuildNotificationSettingsMenuItem = observer(function GuildNotificationSettingsMenuItem({
  guildId,
}: {
  guildId: Id;
}) {
  const settings = UserGuildSettingsStore.getSettings(guildId);
  const current = UserGuildSettingsStore.getGuildMessageNotifications(guildId);
  const save = (changes: SettingsChanges) => saveGuildSettings(guildId, changes, { persistImmediately: true });
  return (
    <MenuItemSubmenu
      icon={<BellIcon weight="fill" />}
      label={t`Notification Settings`}
      hint={getNotificationLevelLabel(current)}
      onTriggerSelect={() => void openGuildNotificationSettings({ guildId })}
      render={() => (
        <>
          <MenuGroup>
            {LEVELS.map((level) => (
              <MenuItemRadio
                key={level}
                selected={level === current}
                onSelect={() => save({ message_notifications: level })}
              >
                {getNotificationLevelLabel(level)}
              </MenuItemRadio>
            ))}
          </MenuGroup>
          <MenuGroup>
            {getSwitches().map(([field, name]) => (
              <MenuItemCheckbox key={field} checked={settings[field]} onChange={(isOn) => save({ [field]: isOn })}>
                {name}
              </MenuItemCheckbox>
            ))}
          </MenuGroup>
        </>
      )}
    />
  );
});
