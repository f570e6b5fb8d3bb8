import type { ReactNode } from "react";
import { useIsMenuSheet } from "./MenuContext";

/** Content above a menu's groups that only its sheet shows: what the menu is about, or quick reactions. */
export function MenuSheetHeader({ children }: { children: ReactNode }) {
  return useIsMenuSheet() ? children : null;
}
