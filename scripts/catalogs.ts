import { formatter } from "@lingui/format-po";
import type { Plugin } from "vite";

const po = formatter();

/**
 * Makes each file of translations a module of its own: texts by id. What isn't translated is left out, because
 * English stands in the code already.
 */
export function catalogs(): Plugin {
  return {
    name: "catalogs",
    transform: {
      filter: { id: /\.po\?catalog$/ },
      async handler(source, file) {
        const messages = await po.parse(source, { locale: undefined, sourceLocale: "en-US", filename: file });
        const texts = Object.entries(messages).flatMap(([id, { translation, obsolete }]) =>
          translation && !obsolete ? [[id, translation]] : [],
        );
        return {
          code: `export default ${JSON.stringify(Object.fromEntries(texts))}`,
          moduleType: "js",
          map: { mappings: "" },
        };
      },
    },
  };
}
