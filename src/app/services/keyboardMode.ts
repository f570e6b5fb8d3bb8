import { Routes } from "@/router/Routes";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { hasSuggestion, isForField } from "@/uikit/keybinds/isForField";

/** A click within this time after the window gets the focus only focused the window. It doesn't end keyboard mode. */
const FOCUS_CLICK_MS = 100;

/** Tab starts keyboard mode, a click ends it. */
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
  // The introduction dialog doesn't open on the sign-in pages, nor when Tab leaves a field: it would take the keys that
  // are meant for the next field.
  KeyboardModeStore.enterKeyboardMode(!Routes.isAuthRoute(location.pathname) && !isForField(event));
}
