import { createContext } from "react";

/** True for a sheet that is already rendered in the overlay root and needs no portal. */
export const InOverlayRootContext = createContext(false);
