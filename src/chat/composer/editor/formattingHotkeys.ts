import type { KeyboardEvent } from "react";
import type { Editor } from "./Editor";

const formattingHotkeys = [
  { key: "b", wrapper: "**" },
  { key: "i", wrapper: "*" },
  { key: "u", wrapper: "__" },
  { key: "s", wrapper: "~~", needsShift: true },
];

/** Formats the selection. These keys never reach the app's own shortcuts from an editor, with a selection or without. */
export function handleFormattingKey(editor: Editor, event: KeyboardEvent): boolean {
  if (!event.ctrlKey && !event.metaKey) return false;
  const hotkey = formattingHotkeys.find(
    ({ key, needsShift }) => key === event.key.toLowerCase() && (event.shiftKey || !needsShift),
  );
  if (!hotkey) return false;
  event.stopPropagation();
  if (editor.selectionStart === editor.selectionEnd) return true;
  event.preventDefault();
  editor.toggleWrapper(hotkey.wrapper);
  return true;
}
