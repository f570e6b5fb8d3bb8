import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { Locale } from "./locales";

export interface Language {
  readonly code: Locale;
  /** In the language of the interface: translated when shown. */
  readonly name: MessageDescriptor;
  readonly nativeName: string;
  readonly flag: string;
}

/** The languages to choose from, one for each supported locale. */
export const LANGUAGES: readonly Language[] = [
  { code: "ar", name: msg`Arabic`, nativeName: "العربية", flag: "🇸🇦" },
  { code: "bg", name: msg`Bulgarian`, nativeName: "Български", flag: "🇧🇬" },
  { code: "cs", name: msg`Czech`, nativeName: "Čeština", flag: "🇨🇿" },
  { code: "da", name: msg`Danish`, nativeName: "Dansk", flag: "🇩🇰" },
  { code: "de", name: msg`German`, nativeName: "Deutsch", flag: "🇩🇪" },
  { code: "el", name: msg`Greek`, nativeName: "Ελληνικά", flag: "🇬🇷" },
  { code: "en-GB", name: msg`English`, nativeName: "English", flag: "🇬🇧" },
  { code: "en-US", name: msg`English (US)`, nativeName: "English (US)", flag: "🇺🇸" },
  { code: "es-ES", name: msg`Spanish (Spain)`, nativeName: "Español (España)", flag: "🇪🇸" },
  { code: "es-419", name: msg`Spanish (Latin America)`, nativeName: "Español (Latinoamérica)", flag: "🌎" },
  { code: "fi", name: msg`Finnish`, nativeName: "Suomi", flag: "🇫🇮" },
  { code: "fr", name: msg`French`, nativeName: "Français", flag: "🇫🇷" },
  { code: "he", name: msg`Hebrew`, nativeName: "עברית", flag: "🇮🇱" },
  { code: "hi", name: msg`Hindi`, nativeName: "हिन्दी", flag: "🇮🇳" },
  { code: "hr", name: msg`Croatian`, nativeName: "Hrvatski", flag: "🇭🇷" },
  { code: "hu", name: msg`Hungarian`, nativeName: "Magyar", flag: "🇭🇺" },
  { code: "id", name: msg`Indonesian`, nativeName: "Bahasa Indonesia", flag: "🇮🇩" },
  { code: "it", name: msg`Italian`, nativeName: "Italiano", flag: "🇮🇹" },
  { code: "ja", name: msg`Japanese`, nativeName: "日本語", flag: "🇯🇵" },
  { code: "ko", name: msg`Korean`, nativeName: "한국어", flag: "🇰🇷" },
  { code: "lt", name: msg`Lithuanian`, nativeName: "Lietuvių", flag: "🇱🇹" },
  { code: "nl", name: msg`Dutch`, nativeName: "Nederlands", flag: "🇳🇱" },
  { code: "no", name: msg`Norwegian`, nativeName: "Norsk", flag: "🇳🇴" },
  { code: "pl", name: msg`Polish`, nativeName: "Polski", flag: "🇵🇱" },
  { code: "pt-BR", name: msg`Portuguese (Brazil)`, nativeName: "Português (Brasil)", flag: "🇧🇷" },
  { code: "ro", name: msg`Romanian`, nativeName: "Română", flag: "🇷🇴" },
  { code: "ru", name: msg`Russian`, nativeName: "Русский", flag: "🇷🇺" },
  { code: "sv-SE", name: msg`Swedish`, nativeName: "Svenska", flag: "🇸🇪" },
  { code: "th", name: msg`Thai`, nativeName: "ไทย", flag: "🇹🇭" },
  { code: "tr", name: msg`Turkish`, nativeName: "Türkçe", flag: "🇹🇷" },
  { code: "uk", name: msg`Ukrainian`, nativeName: "Українська", flag: "🇺🇦" },
  { code: "vi", name: msg`Vietnamese`, nativeName: "Tiếng Việt", flag: "🇻🇳" },
  { code: "zh-CN", name: msg`Chinese (Simplified)`, nativeName: "中文 (简体)", flag: "🇨🇳" },
  { code: "zh-TW", name: msg`Chinese (Traditional)`, nativeName: "中文 (繁體)", flag: "🇹🇼" },
];
