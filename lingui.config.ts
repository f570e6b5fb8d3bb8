import { defineConfig } from "@lingui/conf";
import { formatter } from "@lingui/format-po";
import { createSwcExtractor } from "@lingui/native-tools";
import { SUPPORTED_LOCALES } from "./src/core/i18n/locales.ts";

export default defineConfig({
  sourceLocale: "en-US",
  locales: [...SUPPORTED_LOCALES],
  catalogs: [{ path: "locales/{locale}", include: ["src"], exclude: ["**/*.test.*"] }],
  extractors: [createSwcExtractor()],
  // Without places in the code: they change with every line and say little to a translator.
  format: formatter({ origins: false }),
});
