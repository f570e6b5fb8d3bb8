import { formatter } from "@lingui/format-po";
import type { Plugin } from "vite";

const po = formatter();

/**
 * Turns each file of translations into a module with the texts by id. Untranslated texts are left out, because the code
 * contains the English ones.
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
