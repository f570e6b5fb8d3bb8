import { t } from "@lingui/core/macro";
import { ThemeType } from "@/core/api/constants";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { saveSettings } from "@/stores/users/saveSettings";
import type { QuickSwitcherCandidate } from "./QuickSwitcherResult";

function toggleTheme(): void {
  const theme = UserSettingsStore.getTheme() === ThemeType.DARK ? ThemeType.LIGHT : ThemeType.DARK;
  // If this device has its own theme, a change of the account's theme wouldn't show here.
  if (AccessibilityStore.syncThemeAcrossDevices) saveSettings({ theme });
  else AccessibilityStore.updateSettings({ localThemeOverride: theme });
}

export function getQuickActions(): QuickSwitcherCandidate[] {
  const isCompact = UserSettingsStore.messageDisplayCompact;
  const isReduced = AccessibilityStore.useReducedMotion;
  const actions = [
    {
      id: "toggle_theme",
      title: t`Toggle Theme`,
      subtitle: t`Switch between Light and Dark mode`,
      searchValues: ["theme", "light", "dark", "mode", "switch", "toggle"],
      action: toggleTheme,
    },
    // Phones have no compact display.
    !MobileLayoutStore.enabled && {
      id: "toggle_compact_mode",
      title: t`Toggle Compact Mode`,
      subtitle: isCompact ? t`Disable Compact Mode` : t`Enable Compact Mode`,
      searchValues: ["compact", "mode", "display", "message", "toggle"],
      action: () => saveSettings({ messageDisplayCompact: !isCompact }),
    },
    {
      id: "toggle_reduced_motion",
      title: t`Toggle Reduced Motion`,
      subtitle: isReduced ? t`Disable Reduced Motion` : t`Enable Reduced Motion`,
      searchValues: ["reduced", "motion", "animation", "toggle"],
      action: () =>
        AccessibilityStore.updateSettings({ reducedMotionOverride: !isReduced, syncReducedMotionWithSystem: false }),
    },
  ];
  return actions.flatMap((action) => (action ? { type: "quick_action", ...action } : []));
}
