import { createHash } from "node:crypto";
import { readFile } from "node:fs/promises";
import { minifySync, type Plugin, transformWithOxc } from "vite";

const SOURCE = "src/early.ts";

/**
 * Emits the script that runs before the first paint, and lists in the page what it preloads for a signed-in user. The
 * list isn't in the script itself, so that browsers can keep the script in the cache from one build to the next.
 */
export const earlyScript = (): Plugin => {
  let code: string;
  let fileName: string;
  let isUsed = false;
  return {
    name: "early-script",
    apply: "build",
    async buildStart() {
      const plain = await transformWithOxc(await readFile(SOURCE, "utf8"), SOURCE);
      ({ code } = minifySync(SOURCE, plain.code));
      fileName = `assets/early-${createHash("sha256").update(code).digest("hex").slice(0, 8)}.js`;
    },
    transformIndexHtml: {
      order: "post",
      handler(html, { bundle = {}, chunk: entry }) {
        const signedIn = Object.values(bundle).find(
          (file) => file.type === "chunk" && file.moduleIds.some((id) => id.endsWith("/src/app/signedIn.ts")),
        );
        if (signedIn?.type !== "chunk" || !entry) return;
        const scripts = [signedIn.fileName, ...signedIn.imports].filter(
          (name) => name !== entry.fileName && !entry.imports.includes(name),
        );
        const styles = scripts.flatMap((name) => [...(bundle[name]?.viteMetadata?.importedCss ?? [])]);
        const links = [
          ...scripts.map((name) => ({ rel: "modulepreload", href: `/${name}` })),
          ...styles.map((name) => ({
            rel: "preload",
            as: "style",
            crossOrigin: "",
            href: `/${name}`,
          })),
        ];
        isUsed = true;
        return html.replace(`src="/${SOURCE}"`, `src="/${fileName}" data-preload='${JSON.stringify(links)}'`);
      },
    },
    generateBundle: {
      order: "post",
      handler() {
        if (isUsed) this.emitFile({ type: "asset", fileName, source: code });
      },
    },
  };
};
