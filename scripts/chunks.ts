import { relative, resolve } from "node:path";
import type { Plugin, Rolldown } from "vite";

const ENTRY = resolve("index.html");
const SIGNED_IN = resolve("src/app/signedIn.ts");
const SIGN_IN_PAGE = /\/src\/features\/sign-in\/\w+Page\.tsx$/;
/** What opens the gateway: it and the decoder, which it imports dynamically. */
const CONNECTION = /\/connectEarly\.ts$|\/node_modules\/fzstd\//;

/** What shows only after a press, and is fetched when the pointer comes near. */
const OVERLAY = /(Modal|Sheet|Menu|Popout|Settings|Page|Drag|Prompt)-[^/]+\.js$/;

const START_CHUNKS = ["first", "forms", "signedIn"];

/** Every module that `roots` import statically, with the module that imports it on the shortest path. */
function collectImports(context: Rolldown.PluginContext, roots: string[]): Map<string, string | null> {
  const importers = new Map<string, string | null>(roots.map((id) => [id, null]));
  for (const id of importers.keys()) {
    for (const imported of context.getModuleInfo(id)?.importedIds ?? []) {
      if (!importers.has(imported)) importers.set(imported, id);
    }
  }
  return importers;
}

/**
 * Keeps the start to a few files: `first` is the sign-in form, `signedIn` the first view of a channel, and `forms` what
 * the other sign-in pages and the early connection share with that, so that they don't wait for all of it. Left alone,
 * the bundler splits off a file for each set of modules that two lazy chunks share: over a hundred.
 */
export function chunks(): Plugin {
  let first: Map<string, string | null>;
  let signedIn: typeof first;
  let forms: typeof first;

  function getChunkName(id: string) {
    if (first.has(id)) return "first";
    if (signedIn.has(id)) return forms.has(id) ? "forms" : "signedIn";
    return null;
  }

  return {
    name: "chunks",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    config: () => ({
      // MobX's own release build also shortens its internal property names.
      resolve: { alias: [{ find: /^mobx$/, replacement: "mobx/dist/mobx.esm.production.min.js" }] },
      build: {
        chunkSizeWarningLimit: 1000, // budget.mjs measures what matters
        modulePreload: {
          polyfill: false,
          // The start names about a hundred overlays, and would list the files of each.
          resolveDependencies: (file, dependencies, { hostId }) =>
            hostId.includes("/signedIn-") && OVERLAY.test(file) ? [] : dependencies,
        },
        rolldownOptions: {
          output: {
            // Each dynamic import lists the files to preload, so hundreds of these names stand in the start. Only a chunk
            // that is asked for by name keeps it.
            chunkFileNames: ({ name, isDynamicEntry }) =>
              isDynamicEntry || START_CHUNKS.includes(name) ? "assets/[name]-[hash:7].js" : "assets/[hash:7].js",
            assetFileNames: ({ names: [name] }) =>
              name?.endsWith(".css") ? "assets/[hash:7].css" : "assets/[name]-[hash][extname]",
            codeSplitting: {
              includeDependenciesRecursively: false,
              groups: [{ name: getChunkName, debugName: "start" }],
            },
          },
          checks: { bundlerTimings: false },
          preserveEntrySignatures: "allow-extension",
        },
      },
    }),
    buildEnd() {
      const ids = [...this.getModuleIds()];
      const isApp = ids.includes(SIGNED_IN);
      const collect = (roots: string[]) => collectImports(this, isApp ? roots : []);
      first = collect([ENTRY]);
      signedIn = collect([SIGNED_IN, ...ids.filter((id) => CONNECTION.test(id))]);
      forms = collect(ids.filter((id) => CONNECTION.test(id) || (SIGN_IN_PAGE.test(id) && !first.has(id))));
    },
    // For `budget.mjs --modules` and `--why`.
    generateBundle(_options, bundle) {
      if (first.size === 0) return;
      const shorten = (id: string) => relative(".", id.replace("\0", ""));
      const modules = Object.values(bundle).flatMap((file) =>
        Object.entries(file.type === "chunk" ? file.modules : {}).map(([id, { renderedLength }]) => {
          const importer = first.get(id) ?? signedIn.get(id);
          return {
            name: shorten(id),
            file: file.fileName,
            size: renderedLength,
            importer: importer && shorten(importer),
          };
        }),
      );
      this.emitFile({ type: "asset", fileName: ".vite/modules.json", source: JSON.stringify(modules) });
    },
  };
}
