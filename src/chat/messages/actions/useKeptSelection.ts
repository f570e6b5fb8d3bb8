import { useEffect } from "react";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";

/** Puts the text selection back when the browser clears it while the menu that offers to copy it is open. */
export function useKeptSelection(isEnabled: boolean): void {
  useEffect(() => {
    const selection = getSelection();
    if (!isEnabled || !selection?.rangeCount || selection.isCollapsed) return;
    const range = selection.getRangeAt(0).cloneRange();
    const menu = ContextMenuStore.contextMenu;
    const restore = () => {
      // A closed menu stays mounted while it fades, and its item may have focused a field.
      if (ContextMenuStore.contextMenu !== menu || !selection.isCollapsed || range.collapsed) return;
      selection.removeAllRanges();
      selection.addRange(range.cloneRange());
    };
    document.addEventListener("selectionchange", restore);
    return () => document.removeEventListener("selectionchange", restore);
  }, [isEnabled]);
}
