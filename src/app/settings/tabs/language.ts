import { msg } from "@lingui/core/macro";
import { TranslateIcon } from "@phosphor-icons/react/dist/csr/Translate";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const language: UserSettingsTab = {
  type: "language",
  category: "app_settings",
  label: msg`Language & Time`,
  icon: TranslateIcon,
  ...settingsPage(() => import("@/features/user-settings/language/LanguageTab")),
  search: [
    {
      label: msg`Language`,
      control: msg`Language Settings`,
      description: msg`Change the language of the interface`,
      keywords: ["language", "locale", "translation", "localization", "region"],
    },
    {
      label: msg`Time Format`,
      description: msg`Choose between the 12-hour and the 24-hour clock`,
      keywords: ["time format", "timestamps", "12-hour", "24-hour", "clock", "am pm", "date format"],
    },
  ],
};
