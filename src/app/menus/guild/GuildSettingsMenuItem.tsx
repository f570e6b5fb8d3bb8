import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openGuildSettings } from "@/open/guilds";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { getGuildSettingsTabs } from "../../settings/guildSettingsTabs";

export const GuildSettingsMenuItem = observer(function GuildSettingsMenuItem({ guildId }: { guildId: Id }) {
  const isSheet = useIsMenuSheet();
  const tabs = getGuildSettingsTabs(guildId).filter(({ isShown }) => isShown());
  if (tabs.length === 0) return null;

  const icon = <GearIcon weight="fill" />;
  const open = (initialTab?: string) => void openGuildSettings({ guildId, initialTab });
  // On phones the dialog itself begins with the list of tabs.
  if (isSheet) return <MenuItem icon={icon} onClick={() => open()}>{t`Community Settings`}</MenuItem>;
  return (
    <MenuItemSubmenu
      icon={icon}
      label={t`Community Settings`}
      onTriggerSelect={() => open()}
      render={() =>
        tabs.map((tab) => (
          <MenuItem
            key={tab.type}
            icon={<tab.icon size={16} weight={tab.iconWeight ?? "fill"} />}
            onClick={() => open(tab.type)}
          >
            {i18n._(tab.label)}
          </MenuItem>
        ))
      }
    />
  );
});
