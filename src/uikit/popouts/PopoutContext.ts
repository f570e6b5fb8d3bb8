import { createContext, use } from "react";
import { PopoutStore } from "./PopoutStore";

/** The key of the popout that the component lies in. */
export const PopoutContext = createContext<string | null>(null);

/** Returns a function that closes the popout that the component lies in. */
export function useClosePopout(): () => void {
  const key = use(PopoutContext);
  return () => {
    if (key) PopoutStore.close(key);
  };
}
