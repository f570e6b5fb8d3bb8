import type { KeyboardEvent } from "react";
import type { Editor } from "./Editor";

const formattingHotkeys = [
  { key: "b", wrapper: "**" },
  { key: "i", wrapper: "*" },
  { key: "u", wrapper: "__" },
  { key: "s", wrapper: "~~", needsShift: true },
];

/** Formats the selection. Only an empty editor leaves these keys to the app's own shortcuts (inbox, member list). */
export function handleFormattingKey(editor: Editor, event: KeyboardEvent): boolean {
  if (!event.ctrlKey && !event.metaKey) return false;
  const hotkey = formattingHotkeys.find(
    ({ key, needsShift }) => key === event.key.toLowerCase() && (event.shiftKey || !needsShift),
  );
  if (!hotkey || editor.text === "") return false;
  event.stopPropagation();
  if (editor.selectionStart === editor.selectionEnd) return true;
  event.preventDefault();
  editor.toggleWrapper(hotkey.wrapper);
  return true;
}
