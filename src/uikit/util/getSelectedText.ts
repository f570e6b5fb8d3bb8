/** Returns the text that is selected on the page, but not in fields. */
export function getSelectedText(): string {
  const selection = getSelection();
  if (!selection?.anchorNode || !selection.focusNode || selection.isCollapsed) return "";
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection;
  // After typing in a field, Firefox returns that field's selected text until a script sets the page's selection.
  selection.setBaseAndExtent(anchorNode, anchorOffset, focusNode, focusOffset);
  return selection.toString().trim();
}
