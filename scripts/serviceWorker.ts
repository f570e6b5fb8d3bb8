import { readFile } from "node:fs/promises";
import { type Plugin, transformWithOxc } from "vite";

const SOURCE = "src/sw/index.ts";

/** Emits `sw.js` at the root, so that its scope is the whole site. It imports nothing and needs no bundling. */
export const serviceWorker = (): Plugin => ({
  name: "service-worker",
  apply: "build",
  async generateBundle() {
    const { code } = await transformWithOxc(await readFile(SOURCE, "utf8"), SOURCE);
    this.emitFile({ type: "asset", fileName: "sw.js", source: code.replace(/^export \{\};$/m, "") });
  },
});
