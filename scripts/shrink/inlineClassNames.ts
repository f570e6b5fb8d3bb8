import type { Plugin } from "vite";

const STYLES_IMPORT = /import (\w+) (from "[^"]+\.module\.css")/g;

/**
 * Lets the bundler put each class name of a CSS module where it is used, instead of keeping a table of them. A file that
 * picks a class at run time (`styles[size]`) keeps its table. A class that doesn't exist is reported by the build.
 */
export const inlineClassNames = (): Plugin => ({
  name: "inline-class-names",
  apply: "build",
  enforce: "post",
  config: () => ({ build: { rolldownOptions: { optimization: { inlineConst: { mode: "all" } } } } }),
  transform: {
    filter: { id: /\/src\/.*\.(tsx?|module\.css)$/ },
    handler(code, id) {
      // With all of its names inlined a style sheet would look unused, and be dropped.
      if (id.endsWith(".css")) return { code, map: null, moduleSideEffects: "no-treeshake" };
      const toNamespace = (statement: string, name: string, from: string) =>
        code.includes(`${name}[`) ? statement : `import * as ${name} ${from}`;
      return { code: code.replace(STYLES_IMPORT, toNamespace), map: null };
    },
  },
});
