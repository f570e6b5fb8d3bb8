import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { sanitizeThemeCss } from "@/stores/themes/sanitizeThemeCss";

/** "?safe-theme" turns off a theme that hides the app. Read from the first address, before any redirect. */
const isSafeThemeRequested = /[?&]safe-theme\b/.test(
  performance.getEntriesByType("navigation")[0]?.name ?? window.location.href,
);

/**
 * The user's own style sheet. It applies only to the signed-in app: on pages that ask for consent, a password or a
 * code, a stranger's theme could disguise what the user agrees to.
 */
export const CustomTheme = observer(function CustomTheme() {
  const { customThemeCss, isCustomThemeOff } = AccessibilityStore;
  if (isSafeThemeRequested || isCustomThemeOff || !customThemeCss?.trim()) return null;
  return createPortal(
    <style id="Nembra-custom-theme-style">{sanitizeThemeCss(customThemeCss).css}</style>,
    document.head,
  );
});
