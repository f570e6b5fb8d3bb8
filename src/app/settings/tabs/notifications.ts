import { msg } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { isDesktopShell } from "@/core/shell/platformFlags";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const notifications: UserSettingsTab = {
  type: "notifications",
  category: "app_settings",
  label: msg`Sounds & Alerts`,
  icon: BellIcon,
  ...settingsPage(() => import("../NotificationsTab")),
  sections: [
    { id: "notifications", label: msg`Notifications`, isMinor: true },
    { id: "sounds", label: msg`Sounds`, isMinor: true },
    { id: "push", label: msg`Push Settings`, isMinor: true },
  ],
  search: [
    {
      section: "notifications",
      label: msg`Desktop Notifications`,
      control: isDesktopShell ? msg`Enable Desktop Notifications` : msg`Enable Browser Notifications`,
      description: msg`Get notified when you receive messages`,
      keywords: ["notifications", "desktop", "browser", "alerts", "permission", "mentions", "dm"],
    },
    {
      section: "notifications",
      label: msg`Unread Message Badge`,
      control: msg`Enable Unread Message Badge`,
      description: msg`Show a badge on the app icon`,
      keywords: ["badge", "unread", "icon", "dot"],
    },
    {
      section: "sounds",
      label: msg`Notification Sounds`,
      control: null,
      description: msg`Choose which sounds play`,
      keywords: ["sound", "sounds", "audio", "effects", "alerts"],
    },
    {
      section: "sounds",
      label: msg`Message Sound`,
      control: msg`Message Notifications`,
      description: msg`Control the sound of new messages`,
      keywords: ["message sound", "ping", "chime", "sounds"],
    },
    {
      section: "sounds",
      label: msg`Call Sound`,
      control: msg`Incoming Call`,
      description: msg`Control the sound of incoming calls`,
      keywords: ["call sound", "ringtone", "ring", "incoming call"],
    },
    {
      section: "sounds",
      label: msg`Disable All Sounds`,
      control: msg`Disable All Notification Sounds`,
      description: msg`Disable All Notification Sounds`,
      keywords: ["disable sounds", "mute", "silence", "quiet"],
    },
    {
      section: "sounds",
      label: msg`Custom Sounds`,
      control: null,
      description: msg`Upload custom notification sounds`,
      keywords: [
        "custom sounds",
        "upload sound",
        "custom notification",
        "custom ringtone",
        "mp3",
        "wav",
        "audio",
        "orvanite",
      ],
    },
    {
      section: "push",
      label: msg`Push Notifications`,
      control: msg`Push Notification Inactive Timeout`,
      description: msg`Set when your phone takes over`,
      keywords: ["push", "mobile", "phone", "afk", "inactive", "timeout"],
    },
  ],
};
