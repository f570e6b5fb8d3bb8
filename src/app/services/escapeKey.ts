import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { isComposing } from "@/uikit/keybinds/isComposing";

/** If enabled, Escape also leaves keyboard mode, unless it has closed something. */
export function exitKeyboardModeOnEscape(): void {
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || isComposing(event)) return;
    if (AccessibilityStore.escapeExitsKeyboardMode) KeyboardModeStore.exitKeyboardMode();
  };
  window.addEventListener("keydown", handleKeyDown);
}
