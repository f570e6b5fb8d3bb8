import { msg } from "@lingui/core/macro";
import { CodeIcon } from "@phosphor-icons/react/dist/csr/Code";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const applications: UserSettingsTab = {
  type: "applications",
  category: "developer",
  label: msg`Applications`,
  icon: CodeIcon,
  iconWeight: "bold",
  ...settingsPage(() => import("@/features/applications/ApplicationsTab")),
  search: [
    {
      label: msg`Developer Applications`,
      control: null,
      description: msg`Create and manage applications and bots for your account.`,
      keywords: ["applications", "bots", "oauth", "api", "token", "developer"],
    },
  ],
};
