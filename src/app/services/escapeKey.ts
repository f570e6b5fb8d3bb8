import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";

/** If enabled, Escape also leaves keyboard mode, unless it has closed something. */
export function followEscapeKey(): void {
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key === "Escape" && AccessibilityStore.escapeExitsKeyboardMode) KeyboardModeStore.exitKeyboardMode();
  };
  window.addEventListener("keydown", handleKeyDown);
}
