import { createContext } from "react";

/** The ids of the sections that a search has found on a page. Null if the page shows all of them. */
export const FoundSectionsContext = createContext<ReadonlySet<string> | null>(null);
