import type { ReactNode } from "react";
import { useIsMenuSheet } from "./MenuContext";

/** Content above a menu's groups, shown only if the menu is a sheet: what the menu is about, or quick reactions. */
export function MenuSheetHeader({ children }: { children: ReactNode }) {
  return useIsMenuSheet() ? children : null;
}
