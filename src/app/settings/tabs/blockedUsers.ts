import { msg } from "@lingui/core/macro";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const blockedUsers: UserSettingsTab = {
  type: "blocked_users",
  category: "user_settings",
  label: msg`Blocked Users`,
  icon: ProhibitIcon,
  ...settingsPage(() => import("@/features/user-settings/blocked/BlockedUsersTab")),
  search: [
    {
      label: msg`Blocked Users`,
      control: null,
      description: msg`Manage the people you have blocked`,
      keywords: ["blocked", "block", "unblock", "ignore", "blocklist"],
    },
  ],
};
