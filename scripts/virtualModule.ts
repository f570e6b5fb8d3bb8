import type { Plugin } from "vite";

/** Serves code that a plugin has written, to whoever imports it by `name`. */
export const virtualModule = (name: string, code: string): Pick<Plugin, "resolveId" | "load"> => ({
  resolveId: { filter: { id: new RegExp(`^${name}$`) }, handler: () => `\0${name}` },
  load: { filter: { id: new RegExp(`^\0${name}$`) }, handler: () => code },
});
