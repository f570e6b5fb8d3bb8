import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { sanitizeThemeCss } from "@/stores/themes/sanitizeThemeCss";

/** "?safe-theme" leaves out a style sheet that hides the app. A guard may have redirected since the page was loaded. */
const isSafe = /[?&]safe-theme\b/.test(performance.getEntriesByType("navigation")[0]?.name ?? window.location.href);

/**
 * The user's own style sheet. It belongs to the signed-in app alone: on the pages that ask for consent, a password or a
 * code, a stranger's theme could disguise what one agrees to.
 */
export const CustomTheme = observer(function CustomTheme() {
  const { customThemeCss, isThemeOff } = AccessibilityStore;
  if (isSafe || isThemeOff || !customThemeCss?.trim()) return null;
  return createPortal(
    <style id="Nembra-custom-theme-style">{sanitizeThemeCss(customThemeCss).css}</style>,
    document.head,
  );
});
