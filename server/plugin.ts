import type { Plugin } from "vite";

export const platform = (): Plugin => ({ name: "platform" });
