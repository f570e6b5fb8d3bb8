import { getLocale } from "./i18n";

const collators = new Map<string, Intl.Collator>();

/**
 * Compares names as the language of the interface orders them: in Swedish "Östen" comes after "Zoe". `localeCompare`
 * goes by the browser's language, which may be another one.
 */
export function getNameOrder(): (a: string, b: string) => number {
  const locale = getLocale();
  const collator = collators.get(locale) ?? new Intl.Collator(locale);
  collators.set(locale, collator);
  return collator.compare;
}
