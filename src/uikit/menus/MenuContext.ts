import { createContext, use } from "react";

const MenuContext = createContext<() => void>(() => {});

export const MenuProvider = MenuContext.Provider;

/** Closes the whole menu that the item lies in. */
export const useCloseMenu = () => use(MenuContext);

export const MenuSheetContext = createContext(false);

/** Whether the menu is drawn as a sheet, for the few entries that differ on phones. */
export const useIsMenuSheet = () => use(MenuSheetContext);
