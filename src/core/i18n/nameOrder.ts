import { getLocale } from "./i18n";

const collators = new Map<string, Intl.Collator>();

/**
 * Returns a function that compares names by the rules of the interface's language: in Swedish, "Östen" comes after
 * "Zoe". `localeCompare` would use the browser's language, which may be another one.
 */
export function getNameOrder(): (a: string, b: string) => number {
  const locale = getLocale();
  const collator = collators.get(locale) ?? new Intl.Collator(locale);
  collators.set(locale, collator);
  return collator.compare;
}
