import type { Plugin } from "vite";

/** Makes `code` importable as a module called `name`. */
export const virtualModule = (name: string, code: string): Pick<Plugin, "resolveId" | "load"> => ({
  resolveId: { filter: { id: new RegExp(`^${name}$`) }, handler: () => `\0${name}` },
  load: { filter: { id: new RegExp(`^\0${name}$`) }, handler: () => code },
});
