import type { Locale } from "../locales";

/**
 * Fonts for the scripts that the interface font lacks (it has Latin, Greek, Cyrillic and Vietnamese). Each sets
 * `--font-script` for its language alone, because Chinese and Japanese draw the same characters differently.
 */
export const scriptFonts: { readonly [Code in Locale]?: () => Promise<unknown> } = {
  ar: () => import("./arabic.css"),
  he: () => import("./hebrew.css"),
  hi: () => import("./devanagari.css"),
  ja: () => import("./japanese.css"),
  ko: () => import("./korean.css"),
  th: () => import("./thai.css"),
  "zh-CN": () => import("./chineseSimplified.css"),
  "zh-TW": () => import("./chineseTraditional.css"),
};
