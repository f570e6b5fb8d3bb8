import { msg } from "@lingui/core/macro";
import { FlagIcon } from "@phosphor-icons/react/dist/csr/Flag";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const featureFlags: UserSettingsTab = {
  type: "feature_flags",
  category: "staff_only",
  label: msg`Feature Flags`,
  icon: FlagIcon,
  ...settingsPage(() => import("@/features/developer/FeatureFlagsTab")),
  isShown: () => DeveloperModeStore.isDeveloper,
  search: [
    {
      label: msg`Feature Flags`,
      control: null,
      description: msg`Control whether unfinished features are visible during development.`,
      keywords: ["feature", "flags", "experiments", "developer"],
    },
  ],
};
