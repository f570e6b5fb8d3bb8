import { defineConfig } from "@lingui/conf";
import { formatter } from "@lingui/format-po";
import { createSwcExtractor } from "@lingui/native-tools";
import { DEFAULT_LOCALE, SUPPORTED_LOCALES } from "./src/core/i18n/locales.ts";

export default defineConfig({
  sourceLocale: DEFAULT_LOCALE,
  locales: SUPPORTED_LOCALES.filter((locale) => locale !== DEFAULT_LOCALE),
  // What only developers see stays English.
  catalogs: [{ path: "locales/{locale}", include: ["src"], exclude: ["**/*.test.*", "src/features/developer/**"] }],
  extractors: [createSwcExtractor()],
  // Without places in the code: they change with every line and say little to a translator.
  format: formatter({ origins: false }),
});
