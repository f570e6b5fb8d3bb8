import { createContext, use } from "react";

const MenuContext = createContext<() => void>(() => {});

export const MenuProvider = MenuContext.Provider;

/** Returns a function that closes the whole menu that the component lies in, also from a submenu. */
export const useCloseMenu = () => use(MenuContext);

export const MenuSheetContext = createContext(false);

/** Whether the menu is drawn as a sheet, for the few entries that differ on phones. */
export const useIsMenuSheet = () => use(MenuSheetContext);
