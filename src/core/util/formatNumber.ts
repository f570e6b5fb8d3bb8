import { getFormatLocale } from "../i18n/i18n";

const formats = new Map<string, Intl.NumberFormat>();

export function formatNumber(value: number): string {
  const locale = getFormatLocale();
  const format = formats.get(locale) ?? new Intl.NumberFormat(locale);
  formats.set(locale, format);
  return format.format(value);
}
