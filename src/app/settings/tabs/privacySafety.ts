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
    { id: "trusted-domains", label: msg`Trusted Domains`, isMinor: true },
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
      label: msg`Friends of Friends`,
      description: msg`Allow friends of your friends to send you requests`,
      keywords: ["friends of friends", "mutual friends", "friend requests", "privacy"],
    },
    {
      section: "connections",
      label: msg`Community Members`,
      description: msg`Allow members from communities you're in to send you requests`,
      keywords: ["community members", "mutual communities", "friend requests", "privacy"],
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
      keywords: ["calls", "incoming", "block calls", "privacy"],
    },
    {
      section: "communication",
      label: msg`Silent Calls`,
      control: msg`Ring Behavior`,
      description: msg`Silent calls from everyone`,
      keywords: ["silent", "ring", "ringtone", "calls", "quiet"],
    },
    {
      section: "communication",
      label: msg`Group Chat Permissions`,
      control: msg`Who Can Add You to Group Chats`,
      description: msg`Control who can add you to group chats`,
      keywords: ["group", "group dm", "add to group", "privacy", "group chats"],
    },
    {
      section: "trusted-domains",
      label: msg`Trusted Domains`,
      description: msg`Links to these domains open without a warning`,
      keywords: ["external links", "link warning", "trusted", "websites", "privacy"],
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
