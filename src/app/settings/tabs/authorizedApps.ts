import { msg } from "@lingui/core/macro";
import { RobotIcon } from "@phosphor-icons/react/dist/csr/Robot";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const authorizedApps: UserSettingsTab = {
  type: "authorized_apps",
  category: "user_settings",
  label: msg`Authorized Apps`,
  icon: RobotIcon,
  ...settingsPage(() => import("@/features/applications/AuthorizedAppsTab")),
  search: [
    {
      label: msg`Authorized Apps`,
      control: null,
      description: msg`These applications have been granted access to your Nembra account.`,
      keywords: ["apps", "oauth", "access", "revoke", "deauthorize", "applications"],
    },
  ],
};
