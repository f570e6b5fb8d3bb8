import { createContext, use } from "react";

const MenuContext = createContext<() => void>(() => {});

export const MenuProvider = MenuContext.Provider;

/** Closes the whole menu that the item lies in. */
export const useCloseMenu = () => use(MenuContext);
