import { Routes } from "@/router/Routes";
import { ComponentDispatch } from "@/uikit/ComponentDispatch";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";

/** The click that brings the window back says nothing about how somebody moves inside it. */
const FOCUS_CLICK_MS = 100;

/** Tab begins moving by keyboard, a click ends it. */
export function followKeyboardMode(): void {
  let focusedAt = Number.NEGATIVE_INFINITY;
  window.addEventListener("focus", () => {
    focusedAt = Date.now();
  });
  window.addEventListener("keydown", handleKeyDown, true);
  window.addEventListener(
    "pointerdown",
    () => {
      if (Date.now() - focusedAt > FOCUS_CLICK_MS) KeyboardModeStore.exitKeyboardMode();
    },
    true,
  );
}

function handleKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Tab" || event.defaultPrevented) return;
  if (KeyboardModeStore.keyboardModeEnabled || !canFocusComposer()) {
    // Whoever signs in has other things to read than an introduction.
    KeyboardModeStore.enterKeyboardMode(!Routes.isAuthRoute(location.pathname));
    return;
  }
  event.preventDefault();
  ComponentDispatch.dispatch("FOCUS_TEXTAREA", { enterKeyboardMode: true });
}

/** The first Tab in a channel leads to its composer, but never out of a dialog or popout. */
function canFocusComposer(): boolean {
  const composer = document.querySelector('[data-channel-textarea]:not(:disabled, [aria-disabled="true"])');
  const { activeElement, body } = document;
  const isOnPage = !activeElement || activeElement === body || document.getElementById("root")?.contains(activeElement);
  return Boolean(composer && !composer.closest("[inert]") && isOnPage);
}
