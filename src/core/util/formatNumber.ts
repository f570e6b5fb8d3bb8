import { getFormatLocale } from "../i18n/i18n";

const formats = new Map<string, Intl.NumberFormat>();

function format(value: number, options: Intl.NumberFormatOptions): string {
  const locale = getFormatLocale();
  const key = JSON.stringify([locale, options]);
  const formatter = formats.get(key) ?? new Intl.NumberFormat(locale, options);
  formats.set(key, formatter);
  return formatter.format(value);
}

export const formatNumber = (value: number): string => format(value, {});

/** "12K": without spaces, for where there is hardly any room. */
export const formatShortNumber = (value: number): string =>
  format(value, { notation: "compact", maximumFractionDigits: 0 }).replace(/\s/g, "");

/** 25 is "25%", or "25 %" where a language writes it so. */
export const formatPercent = (value: number, maximumFractionDigits = 0): string =>
  format(value / 100, { style: "percent", maximumFractionDigits });
