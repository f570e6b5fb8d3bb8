import { createContext } from "react";

/** The sections of a page that a search has found. Without a search a page shows them all. */
export const FoundSectionsContext = createContext<ReadonlySet<string> | null>(null);
