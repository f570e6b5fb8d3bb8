import { AccessibilityStore, type OwnTheme } from "@/core/settings/AccessibilityStore";

/** Puts another theme in the place of this device's own one, which `restoreTheme` brings back. */
export function replaceTheme(next: Partial<OwnTheme>): void {
  const { customThemeCss, syncThemeAcrossDevices, localThemeOverride } = AccessibilityStore;
  const replacedTheme = { customThemeCss, syncThemeAcrossDevices, localThemeOverride };
  AccessibilityStore.updateSettings({ ...next, replacedTheme });
}

/** The two change places, so this can be taken back as well. */
export function restoreTheme(): void {
  const { replacedTheme } = AccessibilityStore;
  if (replacedTheme) replaceTheme(replacedTheme);
}
