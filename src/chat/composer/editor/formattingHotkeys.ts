import type { KeyboardEvent } from "react";
import type { Editor } from "./Editor";

const formattingHotkeys = [
  { key: "b", wrapper: "**" },
  { key: "i", wrapper: "*", isSharedWhenEmpty: true },
  { key: "u", wrapper: "__", isSharedWhenEmpty: true },
  { key: "s", wrapper: "~~", needsShift: true },
];

/**
 * Formats the selection. These keys don't reach the app's own shortcuts from an editor, except those of the inbox and
 * the member list while it is empty: the composer nearly always has the focus.
 */
export function handleFormattingKey(editor: Editor, event: KeyboardEvent): boolean {
  if (!event.ctrlKey && !event.metaKey) return false;
  const hotkey = formattingHotkeys.find(
    ({ key, needsShift }) => key === event.key.toLowerCase() && (event.shiftKey || !needsShift),
  );
  if (!hotkey || (hotkey.isSharedWhenEmpty && editor.text === "")) return false;
  event.stopPropagation();
  if (editor.selectionStart === editor.selectionEnd) return true;
  event.preventDefault();
  editor.toggleWrapper(hotkey.wrapper);
  return true;
}
