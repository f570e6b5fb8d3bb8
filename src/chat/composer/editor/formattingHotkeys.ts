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
 * Formats the selection. The composer nearly always has the focus, so the app's own shortcuts get the keys when nothing
 * is selected: those with Shift (upload, screen share) always, those of the inbox and the member list in an empty field.
 */
export function handleFormattingKey(editor: Editor, event: KeyboardEvent): boolean {
  if (!event.ctrlKey && !event.metaKey) return false;
  const pressed = getLatinKey(event).toLowerCase();
  const hotkey = formattingHotkeys.find(({ key, needsShift }) => key === pressed && (event.shiftKey || !needsShift));
  const hasSelection = editor.selectionStart !== editor.selectionEnd;
  if (!hotkey || (hotkey.isShared && !hasSelection && (event.shiftKey || editor.text === ""))) return false;
  event.stopPropagation();
  // Also without a selection, or browsers open a sidebar or the page's source. On Macs, Control moves the caret.
  if (hasSelection || !event.ctrlKey || !isMac()) event.preventDefault();
  if (hasSelection) editor.toggleWrapper(hotkey.wrapper);
  return true;
}
