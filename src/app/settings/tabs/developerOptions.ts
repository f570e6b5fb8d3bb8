import { msg } from "@lingui/core/macro";
import { CodeIcon } from "@phosphor-icons/react/dist/csr/Code";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const developerOptions: UserSettingsTab = {
  type: "developer_options",
  category: "staff_only",
  label: msg`Developer Tools`,
  icon: CodeIcon,
  iconWeight: "bold",
  ...settingsPage(() => import("@/features/developer/options/DeveloperOptionsTab")),
  isShown: () => DeveloperModeStore.isDeveloper,
  sections: [
    { id: "general", label: msg`General` },
    { id: "account_premium", label: msg`Account & Premium` },
    { id: "mocking", label: msg`Mocking` },
    { id: "nagbars", label: msg`Nagbars` },
    { id: "tools", label: msg`Tools` },
    { id: "typography", label: msg`Typography` },
  ],
  search: [
    {
      label: msg`Developer Tools`,
      control: null,
      description: msg`Simulate failures, delays and rare states`,
      keywords: ["developer", "debug", "mock", "override", "nagbars", "socket", "typography"],
    },
  ],
};
