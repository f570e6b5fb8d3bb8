import { formatter } from "@lingui/format-po";
import type { Plugin } from "vite";
import { getTranslationKey } from "../src/core/i18n/translationKey.ts";

const po = formatter();

/**
 * Makes each file of translations a module of its own: texts by key. What isn't translated is left out, because
 * English stands in the code already.
 */
export function catalogs(): Plugin {
  return {
    name: "catalogs",
    transform: {
      filter: { id: /\.po\?catalog$/ },
      async handler(source, id) {
        const messages = await po.parse(source, { locale: undefined, sourceLocale: "en-US", filename: id });
        const texts = new Map<string, string>();
        for (const [hash, { message, context, translation, obsolete }] of Object.entries(messages)) {
          if (!translation || obsolete) continue;
          // The id that `textsAsIds` leaves in the code.
          const key = getTranslationKey((!context && message) || hash);
          if (texts.has(key)) this.error(`"${message}" has the same key as another text. Reword one of them.`);
          texts.set(key, translation);
        }
        return { code: `export default ${JSON.stringify(Object.fromEntries(texts))}`, moduleType: "js" };
      },
    },
  };
}
