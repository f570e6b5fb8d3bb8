import { i18n } from "@lingui/core";
import { observer } from "mobx-react-lite";
import { openUserSettings } from "@/open/settings";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { groupTabs } from "@/uikit/settings/groupTabs";
import { userSettingsTabs } from "./userSettingsTabs";

/** A menu of all user settings tabs, with their sections in submenus. */
export const SettingsTabsMenu = observer(function SettingsTabsMenu() {
  const tabs = userSettingsTabs.filter(({ isShown }) => isShown?.() ?? true);
  return groupTabs(tabs).map(([category, group]) => (
    <MenuGroup key={category}>
      {group.map(({ type: initialTab, label, icon: Icon, sections: allSections = [] }) => {
        const sections = allSections.filter(({ isMinor }) => !isMinor);
        const item = { icon: <Icon size={16} weight="fill" /> };
        const open = (initialSubtab?: string) => void openUserSettings({ initialTab, initialSubtab });
        if (sections.length === 0) {
          return (
            <MenuItem key={initialTab} {...item} onClick={() => open()}>
              {i18n._(label)}
            </MenuItem>
          );
        }
        return (
          <MenuItemSubmenu
            key={initialTab}
            {...item}
            label={i18n._(label)}
            onTriggerSelect={() => open()}
            render={() =>
              sections.map((section) => (
                <MenuItem key={section.id} onClick={() => open(section.id)}>
                  {i18n._(section.label)}
                </MenuItem>
              ))
            }
          />
        );
      })}
    </MenuGroup>
  ));
});
