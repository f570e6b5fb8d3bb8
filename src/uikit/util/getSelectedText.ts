/** The text that is selected on the page, apart from fields. */
export function getSelectedText(): string {
  const selection = getSelection();
  if (!selection?.anchorNode || !selection.focusNode || selection.isCollapsed) return "";
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection;
  // After typing, Firefox gives the text selected in that field until the page's own selection is set by a script.
  selection.setBaseAndExtent(anchorNode, anchorOffset, focusNode, focusOffset);
  return selection.toString().trim();
}
