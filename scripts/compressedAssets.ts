import { readFile } from "node:fs/promises";
import { resolve } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";
import type { Plugin } from "vite";

const TEXT_ASSET = /^\/assets\/[\w.-]+\.(js|css|json)$/;
const TYPES: Record<string, string> = { js: "text/javascript", css: "text/css", json: "application/json" };
// The files are at most a tenth larger than at the highest quality, and take a twentieth of the time.
const OPTIONS = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };

/** Makes the preview server deliver assets like a web server: compressed, and cached permanently by browsers. */
export const compressedAssets = (): Plugin => ({
  name: "compressed-assets",
  configurePreviewServer({ config, middlewares }) {
    const compressed = new Map<string, Buffer>();
    middlewares.use(async ({ url = "", headers }, response, next) => {
      const [, ending] = TEXT_ASSET.exec(url) ?? [];
      if (!ending || !headers["accept-encoding"]?.includes("br")) return next();
      if (!compressed.has(url)) {
        const file = await readFile(resolve(config.root, config.build.outDir, url.slice(1))).catch(() => null);
        if (!file) return response.writeHead(404).end();
        compressed.set(url, await promisify(brotliCompress)(file, OPTIONS));
      }
      response.writeHead(200, {
        "content-type": `${TYPES[ending]}; charset=utf-8`,
        "content-encoding": "br",
        "cache-control": "public, max-age=31536000, immutable",
        vary: "accept-encoding",
      });
      response.end(compressed.get(url));
    });
  },
});
