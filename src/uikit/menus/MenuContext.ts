import { createContext, use } from "react";

const MenuContext = createContext<() => void>(() => {});

export const MenuProvider = MenuContext.Provider;

/** Returns a function that closes the whole menu that the component lies in, also from a submenu. */
export const useCloseMenu = () => use(MenuContext);

export const MenuSheetContext = createContext(false);

/** Whether the menu is drawn as a sheet, for the few entries that differ on phones. */
export const useIsMenuSheet = () => use(MenuSheetContext);

export interface OpenSubmenu {
  /** The item that opens it. */
  trigger: Element;
  takesFocus: boolean;
}

/** The open submenu of the surrounding menu, of which there is at most one, and a function that replaces it. */
export const SubmenuContext = createContext<[OpenSubmenu | null, (next: OpenSubmenu | null) => void]>([null, () => {}]);
