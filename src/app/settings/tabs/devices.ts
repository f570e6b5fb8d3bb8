import { msg } from "@lingui/core/macro";
import { DevicesIcon } from "@phosphor-icons/react/dist/csr/Devices";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const devices: UserSettingsTab = {
  type: "devices",
  category: "user_settings",
  label: msg`Linked Devices`,
  icon: DevicesIcon,
  ...settingsPage(() => import("@/features/security/devices/DevicesTab")),
  search: [
    {
      label: msg`Active Sessions`,
      control: null,
      description: msg`See where you are logged in`,
      keywords: ["devices", "sessions", "logins"],
    },
    {
      label: msg`Log Out All Devices`,
      control: null,
      description: msg`Log out of all devices`,
      keywords: ["logout", "log out", "devices", "sessions", "sign out"],
    },
  ],
};
