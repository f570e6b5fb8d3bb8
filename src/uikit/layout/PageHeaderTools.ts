import type { ReactNode } from "react";
import { createContext } from "react";

/** The buttons that the app puts at the end of every `PageHeader`. */
export const PageHeaderTools = createContext<ReactNode>(null);
