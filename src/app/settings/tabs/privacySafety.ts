import { msg } from "@lingui/core/macro";
import { EyeSlashIcon } from "@phosphor-icons/react/dist/csr/EyeSlash";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const privacySafety: UserSettingsTab = {
  type: "privacy_safety",
  category: "user_settings",
  label: msg`Privacy Dashboard`,
  icon: EyeSlashIcon,
  ...settingsPage(() => import("@/features/user-settings/privacy/PrivacySafetyTab")),
  sections: [
    { id: "connections", label: msg`Connections` },
    { id: "communication", label: msg`Communication` },
    { id: "data-export", label: msg`Data Export`, isMinor: true },
    { id: "data-deletion", label: msg`Data Deletion`, isMinor: true },
  ],
  search: [
    {
      section: "connections",
      label: msg`Friend Requests`,
      description: msg`Control who can send you friend requests`,
      keywords: ["friend requests", "friends", "add friend", "privacy"],
    },
    {
      section: "connections",
      label: msg`Direct Messages`,
      description: msg`Control who can send you direct messages`,
      keywords: ["direct messages", "dm", "private messages", "strangers", "privacy"],
    },
    {
      section: "communication",
      label: msg`Incoming Calls`,
      description: msg`Control who can call you`,
      keywords: ["calls", "ring", "silent", "privacy"],
    },
    {
      section: "communication",
      label: msg`Group Chats`,
      description: msg`Control who can add you to group chats`,
      keywords: ["group", "group dm", "add to group", "privacy"],
    },
    {
      section: "data-export",
      label: msg`Data Export`,
      description: msg`Export your data`,
      keywords: ["export", "data", "download", "gdpr"],
    },
    {
      section: "data-deletion",
      label: msg`Data Deletion`,
      description: msg`Delete all your messages`,
      keywords: ["delete messages", "erase", "remove", "data", "gdpr"],
    },
  ],
};
