import { type RefObject, useEffect } from "react";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { TextareaFocusGuard } from "@/uikit/focus/TextareaFocusGuard";

/** Whether a key writes something: a character, the accent before one, or what was copied. */
function isWriting({ key, ctrlKey, metaKey }: KeyboardEvent): boolean {
  if (ctrlKey || metaKey) return key.toLowerCase() === "v";
  return key === "Dead" || [...key].length === 1;
}

/** Whoever begins to type beside the field is in it with the first key. */
export function useTypeToFocus(field: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    function handleKeyDown(event: KeyboardEvent) {
      const target = event.target as Element;
      const isCommand = KeyboardModeStore.keyboardModeEnabled && target.closest("[data-message-id]");
      const isPress = event.key === " " && target !== document.body;
      if (event.defaultPrevented || isCommand || isPress || !isWriting(event)) return;
      // The browser writes the key where the focus is by then.
      TextareaFocusGuard.safeFocus(field.current);
    }
    window.addEventListener("keydown", handleKeyDown);
    return () => window.removeEventListener("keydown", handleKeyDown);
  }, [field]);
}
