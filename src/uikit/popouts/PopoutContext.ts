import { createContext } from "react";

/** The key of the popout that the component lies in. */
export const PopoutContext = createContext<string | null>(null);
