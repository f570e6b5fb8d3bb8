import { getFormatLocale } from "../i18n/i18n";

const formats = new Map<string, Intl.NumberFormat>();

/** Formats a number as usual in the interface's language: "1,234.5" is "1.234,5" in German. */
export function formatNumber(value: number, options: Intl.NumberFormatOptions = {}): string {
  const locale = getFormatLocale();
  const key = JSON.stringify([locale, options]);
  const formatter = formats.get(key) ?? new Intl.NumberFormat(locale, options);
  formats.set(key, formatter);
  return formatter.format(value);
}

/** "1.0", for measured values that change. */
export const formatTenths = (value: number): string =>
  formatNumber(value, { minimumFractionDigits: 1, maximumFractionDigits: 1 });

/** 25 is "25%", or "25 %" where a language writes it so. */
export const formatPercent = (value: number, maximumFractionDigits = 0): string =>
  formatNumber(value / 100, { style: "percent", maximumFractionDigits });
