import { globSync, readFileSync } from "node:fs";
import type { Plugin } from "vite";

/** Licences that the packages' own licence files don't contain. */
const OTHERS = `The emoji pictures are Twemoji, by Twitter, Inc. and other contributors, under CC BY 4.0
(https://creativecommons.org/licenses/by/4.0/). KaTeX's fonts are under the SIL Open Font License 1.1.`;

/**
 * Emits the licences of all packages that the program depends on, with their texts where they have any. The bundler can't
 * tell which it has used: a library may contain others, and fonts, icons and pictures don't come through its modules.
 */
export const licences = (): Plugin => ({
  name: "licences",
  apply: "build",
  generateBundle() {
    const { packages } = JSON.parse(readFileSync("package-lock.json", "utf8"));
    const texts = Object.entries<{ version: string; license: string; dev?: true; devOptional?: true }>(packages)
      .filter(([folder, { dev, devOptional }]) => folder && !dev && !devOptional)
      .map(([folder, { version, license }]) => {
        const files = globSync(`${folder}/{LICENSE,license,NOTICE}*`);
        const title = `${folder.replace(/.*node_modules\//, "")} ${version}: ${license}`;
        return [title, ...files.map((file) => readFileSync(file, "utf8").trim())].join("\n\n");
      });
    const source = [OTHERS, ...texts].join(`\n\n${"=".repeat(80)}\n\n`);
    this.emitFile({ type: "asset", fileName: "licences.txt", source });
  },
});
