import { isMac } from "@/core/shell/NativeUtils";
import { getLatinKey } from "./getLatinKey";

const NON_TEXT_INPUT_TYPES = ["button", "checkbox", "radio", "range", "color", "file", "image", "submit", "reset"];

function isTypingTarget(target: EventTarget | null): target is HTMLElement {
  if (target instanceof HTMLInputElement) return !NON_TEXT_INPUT_TYPES.includes(target.type);
  return target instanceof HTMLTextAreaElement || (target instanceof HTMLElement && target.isContentEditable);
}

/** Whether a text field has a highlighted suggestion, which Tab would choose. */
export const hasSuggestion = (target: EventTarget | null): boolean =>
  isTypingTarget(target) && target.hasAttribute("aria-activedescendant");

/** Whether a text field needs the key to write, move the caret or send its text. No shortcut may take the key then. */
export function isForField(event: KeyboardEvent): boolean {
  const { target, key, ctrlKey, metaKey, altKey, shiftKey } = event;
  // Keys such as F8 never write or move the caret.
  if (!isTypingTarget(target) || /^(?:F\d+|Pause|ScrollLock)$/.test(key)) return false;
  if (ctrlKey || metaKey) {
    const letter = getLatinKey(event).toLowerCase();
    // Browsers use Ctrl+Shift+V to paste without formatting.
    if (letter === "v") return shiftKey && !altKey;
    return (letter === "z" || key === "Enter") && (target as HTMLTextAreaElement).value !== "";
  }
  const isAltArrow = altKey && key.startsWith("Arrow");
  if (altKey && !isAltArrow) return false;
  // The composer is focused automatically in every channel, so it only keeps the keys that it uses.
  if (!target.matches("[data-channel-textarea]")) return true;
  if (key === "Escape") return false;
  if (key === "Tab") return hasSuggestion(target);
  // Alt and an arrow key move the caret only on a Mac.
  if (isAltArrow && !isMac()) return false;
  const movesCaret = isAltArrow || key === "PageUp" || key === "PageDown";
  return !movesCaret || (target as HTMLTextAreaElement).value !== "";
}
