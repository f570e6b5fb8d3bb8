import { msg } from "@lingui/core/macro";
import { FlaskIcon } from "@phosphor-icons/react/dist/csr/Flask";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const advanced: UserSettingsTab = {
  type: "advanced",
  category: "app_settings",
  label: msg`Advanced`,
  icon: FlaskIcon,
  ...settingsPage(() => import("@/features/user-settings/advanced/AdvancedTab")),
  search: [
    ...(isDesktopShell
      ? [
          {
            label: msg`Launch at Login`,
            description: msg`Start the app with your computer`,
            keywords: ["autostart", "startup", "login", "launch", "boot"],
          },
          {
            label: msg`Window Size & Position`,
            description: msg`Control what is remembered of your window`,
            keywords: ["window", "size", "position", "maximized", "fullscreen"],
          },
        ]
      : []),
    {
      label: msg`Developer Mode`,
      description: msg`Show debugging menus`,
      keywords: ["developer", "debug", "json", "dev mode"],
    },
  ],
};
