import { createContext } from "react";

/** True for the sheet that was opened by name and already lies above the page. */
export const SheetEntryContext = createContext(false);
