import { isMac } from "@/core/shell/NativeUtils";
import { getLatinKey } from "./getLatinKey";

const NON_TEXT_INPUT_TYPES = ["button", "checkbox", "radio", "range", "color", "file", "image", "submit", "reset"];

function isTypingTarget(target: EventTarget | null): target is HTMLElement {
  if (target instanceof HTMLInputElement) return !NON_TEXT_INPUT_TYPES.includes(target.type);
  return target instanceof HTMLTextAreaElement || (target instanceof HTMLElement && target.isContentEditable);
}

/** Whether a text field points at one of its suggestions, which Tab chooses. */
export const hasSuggestion = (target: EventTarget | null): boolean =>
  isTypingTarget(target) && target.hasAttribute("aria-activedescendant");

/** Whether the key writes or moves the caret in a text field, or sends what is in it: no shortcut may take it then. */
export function isForField(event: KeyboardEvent): boolean {
  const { target, key, ctrlKey, metaKey, altKey, shiftKey } = event;
  if (!isTypingTarget(target)) return false;
  if (ctrlKey || metaKey) {
    const letter = getLatinKey(event).toLowerCase();
    // Browsers paste without formatting by it.
    if (letter === "v") return shiftKey && !altKey;
    return (letter === "z" || key === "Enter") && (target as HTMLTextAreaElement).value !== "";
  }
  const isAltArrow = altKey && key.startsWith("Arrow");
  if (altKey && !isAltArrow) return false;
  // The composer is focused automatically in every channel, so it only keeps the keys that it uses.
  if (!target.matches("[data-channel-textarea]")) return true;
  if (key === "Escape") return false;
  if (key === "Tab") return hasSuggestion(target);
  // Only on a Mac do they move the caret, by words and paragraphs.
  if (isAltArrow && !isMac()) return false;
  const movesCaret = isAltArrow || key === "PageUp" || key === "PageDown";
  return !movesCaret || (target as HTMLTextAreaElement).value !== "";
}
