import { defineConfig } from "@lingui/conf";
import { formatter } from "@lingui/format-po";
import { createSwcExtractor } from "@lingui/native-tools";
import { DEFAULT_LOCALE, SUPPORTED_LOCALES } from "./src/core/i18n/locales.ts";

export default defineConfig({
  sourceLocale: DEFAULT_LOCALE,
  locales: SUPPORTED_LOCALES.filter((locale) => locale !== DEFAULT_LOCALE),
  // Texts that only developers see stay English.
  catalogs: [{ path: "locales/{locale}", include: ["src"], exclude: ["**/*.test.*", "src/features/developer/**"] }],
  extractors: [createSwcExtractor()],
  // The catalogs have no line numbers: these change often and don't help translators.
  format: formatter({ origins: false }),
});
