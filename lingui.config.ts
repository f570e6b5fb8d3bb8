import { defineConfig } from "@lingui/conf";
import { createSwcExtractor } from "@lingui/native-tools";

export default defineConfig({
  sourceLocale: "en-US",
  locales: ["en-US"],
  catalogs: [{ path: "locales/{locale}", include: ["src"] }],
  extractors: [createSwcExtractor()],
});
