import { getLocale } from "./i18n";

const namesByLocale = new Map<string, Intl.DisplayNames>();

/** A country's name in the user's language, or its code if the browser has no name. */
export function getCountryName(code: string): string {
  const locale = getLocale();
  const names = namesByLocale.get(locale) ?? new Intl.DisplayNames(locale, { type: "region" });
  namesByLocale.set(locale, names);
  return names.of(code) ?? code;
}
