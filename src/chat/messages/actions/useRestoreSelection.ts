import { useLayoutEffect } from "react";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";

/** Puts the text selection back when the browser clears it while the menu that offers to copy it is open. */
export function useRestoreSelection(isEnabled: boolean): void {
  useLayoutEffect(() => {
    const selection = getSelection();
    if (!isEnabled || !selection?.rangeCount || selection.isCollapsed) return;
    const range = selection.getRangeAt(0).cloneRange();
    const menu = ContextMenuStore.contextMenu;
    const restore = () => {
      // Not once the menu is closed: it stays mounted while it fades out, and the chosen item may have focused a field.
      if (ContextMenuStore.contextMenu !== menu || !selection.isCollapsed || range.collapsed) return;
      selection.removeAllRanges();
      selection.addRange(range.cloneRange());
    };
    document.addEventListener("selectionchange", restore);
    return () => document.removeEventListener("selectionchange", restore);
  }, [isEnabled]);
}
