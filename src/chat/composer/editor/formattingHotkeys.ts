import type { KeyboardEvent } from "react";
import { isMac } from "@/core/shell/NativeUtils";
import { getLatinKey } from "@/uikit/keybinds/getLatinKey";
import type { Editor } from "./Editor";

const formattingHotkeys = [
  { key: "b", wrapper: "**" },
  { key: "i", wrapper: "*", isShared: true },
  { key: "u", wrapper: "__", isShared: true },
  { key: "s", wrapper: "~~", needsShift: true, isShared: true },
];

/**
 * Formats the selection. Returns whether the key was used. Without a selection, the app's shortcuts for the same keys
 * must work in the composer: those with Shift (upload, screen share) always, the others (inbox, member list) while it
 * is empty.
 */
export function handleFormattingKey(editor: Editor, event: KeyboardEvent): boolean {
  if (!event.ctrlKey && !event.metaKey) return false;
  const pressed = getLatinKey(event).toLowerCase();
  const hotkey = formattingHotkeys.find(({ key, needsShift }) => key === pressed && (event.shiftKey || !needsShift));
  const hasSelection = editor.selectionStart !== editor.selectionEnd;
  if (!hotkey || (hotkey.isShared && !hasSelection && (event.shiftKey || editor.text === ""))) return false;
  event.stopPropagation();
  // Also without a selection, the browser must not handle the key: it would open a sidebar or the page's source. On
  // Macs, it may handle keys with Control, which move the caret.
  if (hasSelection || !event.ctrlKey || !isMac()) event.preventDefault();
  if (hasSelection) editor.toggleWrapper(hotkey.wrapper);
  return true;
}
