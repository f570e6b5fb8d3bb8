import { msg } from "@lingui/core/macro";
import { KeyboardIcon } from "@phosphor-icons/react/dist/csr/Keyboard";
import { settingsPage } from "@/uikit/settings/SettingsTab";
import type { UserSettingsTab } from "../UserSettingsTab";

export const keybinds: UserSettingsTab = {
  type: "keybinds",
  category: "app_settings",
  label: msg`Keybinds`,
  icon: KeyboardIcon,
  ...settingsPage(() => import("@/features/user-settings/keybinds/KeybindsTab")),
  isUnlistedOnPhones: true,
  sections: [
    { id: "keybinds-navigation", label: msg`Navigation`, isMinor: true },
    { id: "keybinds-voice", label: msg`Voice`, isMinor: true },
    { id: "keybinds-messaging", label: msg`Messaging`, isMinor: true },
    { id: "keybinds-popouts", label: msg`Popouts`, isMinor: true },
    { id: "keybinds-calls", label: msg`Calls`, isMinor: true },
    { id: "keybinds-system", label: msg`System`, isMinor: true },
  ],
  search: [
    {
      label: msg`Keyboard Shortcuts`,
      description: msg`Customize keyboard shortcuts for navigation and actions.`,
      keywords: ["keybinds", "shortcuts", "hotkeys", "keyboard", "keys", "bindings"],
    },
    {
      section: "keybinds-voice",
      label: msg`Mute Keybind`,
      control: msg`Toggle Mute`,
      description: msg`Change the keys that mute and deafen`,
      keywords: ["mute", "microphone", "hotkey", "global shortcut"],
    },
    {
      section: "keybinds-voice",
      label: msg`Deafen Keybind`,
      control: msg`Toggle Deaf`,
      description: msg`Change the keys that mute and deafen`,
      keywords: ["deafen", "headphones", "hotkey", "global shortcut"],
    },
  ],
};
