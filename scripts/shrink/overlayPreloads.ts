import { createHash } from "node:crypto";
import { basename } from "node:path";
import type { Plugin, Rolldown } from "vite";

const OPENER = /\b(?:modal|sheet|menu|popout)(?:<[^(]*>)?\(\s*\(\) => import\("([^"]+)"\)/g;
// What Vite writes into a chunk: a table of file names, and for each dynamic import the places of those it needs.
const TABLE = /(?<=^const __vite__mapDeps=.*m\.f=)\[.*?\]/;
const PLACES = /(?<=__vite__mapDeps\(\[)[\d,]+/g;
const PLAIN_IMPORT =
  /([\w$]+\(\(\)=>import\(`\.\/([^`]+)`\)(?:\.then\(\w+=>\w+\.[\w$]+\))?),__vite__mapDeps\(\[([\d,]+)\]\)\)/g;

const createFetcher = (url: string) =>
  `let __lists;const __overlayDeps=i=>(__lists??=fetch(${JSON.stringify(url)}).then(r=>r.json()).catch(e=>{__lists=null;throw e})).then(l=>l[i]);`;

/** Takes the lists of the imports of `overlays` out of the code. Any that is written in an unknown way stays and works. */
function extractLists(code: string, overlays: Set<string>, isLoaded: (file: string) => boolean) {
  const table: string[] = JSON.parse(TABLE.exec(code)?.[0] ?? "[]");
  const toFiles = (places: string) =>
    places
      .split(",")
      .map((place) => table[Number(place)]!)
      .filter((file) => !isLoaded(file));
  const lists: string[][] = [];
  const kept: string[] = [];
  const keep = (file: string) => (kept.includes(file) ? kept.indexOf(file) : kept.push(file) - 1);
  const shorter = code
    .replace(PLAIN_IMPORT, (whole, call, file, places) =>
      overlays.has(file) ? `__overlayDeps(${lists.push(toFiles(places)) - 1}).then(__deps=>${call},__deps))` : whole,
    )
    .replace(PLACES, (places) => toFiles(places).map(keep).join())
    .replace(TABLE, () => JSON.stringify(kept));
  return { code: shorter, lists };
}

/**
 * The signed-in chunk opens about a hundred dialogs and menus, and lists the files of each. This moves those lists into
 * a file that comes with the first overlay, which is prefetched right after the first paint. Views keep their lists in
 * place, because the first paint may need them.
 */
export function overlayPreloads(): Plugin {
  const overlayIds = new Set<string>();
  let base: string;
  return {
    name: "overlay-preloads",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    configResolved(config) {
      base = config.base;
    },
    transform: {
      filter: { id: /\/src\/.*\.tsx?$/, code: "import(" },
      async handler(code, importer) {
        for (const [, path] of code.matchAll(OPENER)) overlayIds.add((await this.resolve(path!, importer))?.id ?? "");
      },
    },
    generateBundle: {
      order: "post",
      handler(_options, bundle) {
        const chunks = Object.values(bundle).filter((file): file is Rolldown.OutputChunk => file.type === "chunk");
        const signedIn = chunks.find(({ name }) => name === "signedIn");
        if (!signedIn) return;
        const overlays = chunks.filter(({ moduleIds }) => moduleIds.some((id) => overlayIds.has(id)));
        const loaded = [signedIn.fileName, ...signedIn.imports].flatMap((name) => [
          name,
          ...(bundle[name]?.viteMetadata?.importedCss ?? []),
        ]);
        const files = new Set(overlays.map(({ fileName }) => basename(fileName)));
        const { code, lists } = extractLists(signedIn.code, files, (file) => loaded.includes(file));
        const source = JSON.stringify(lists);
        const fileName = `assets/overlays-${createHash("sha256").update(source).digest("base64url").slice(0, 8)}.json`;
        this.emitFile({ type: "asset", fileName, source });
        signedIn.code = createFetcher(base + fileName) + code;
      },
    },
  };
}
