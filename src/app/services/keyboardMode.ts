import { Routes } from "@/router/Routes";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { hasSuggestion, isForField } from "@/uikit/keybinds/isForField";

/** The click that refocuses the window doesn't end keyboard mode. */
const FOCUS_CLICK_MS = 100;

/** Tab begins moving by keyboard, a click ends it. */
export function followKeyboardMode(): void {
  let focusedAt = Number.NEGATIVE_INFINITY;
  window.addEventListener("focus", () => {
    focusedAt = Date.now();
  });
  document.addEventListener("keydown", handleKeyDown, true);
  window.addEventListener(
    "pointerdown",
    () => {
      if (Date.now() - focusedAt > FOCUS_CLICK_MS) KeyboardModeStore.exitKeyboardMode();
    },
    true,
  );
}

function handleKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Tab" || event.defaultPrevented || isComposing(event) || hasSuggestion(event.target)) return;
  // No introduction on the sign-in pages, and none between two fields: it would take the next letters, as of a password.
  KeyboardModeStore.enterKeyboardMode(!Routes.isAuthRoute(location.pathname) && !isForField(event));
}
