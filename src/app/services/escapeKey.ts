import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";

/** Escape ends moving by keyboard for those who want it, whatever else it does. */
export function followEscapeKey(): void {
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key === "Escape" && AccessibilityStore.escapeExitsKeyboardMode) KeyboardModeStore.exitKeyboardMode();
  };
  window.addEventListener("keydown", handleKeyDown, true);
}
