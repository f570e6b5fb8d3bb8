import { getLocale } from "@/core/i18n/i18n";

const DAY = 1440;
const UNITS = [
  [365 * DAY, "year", "y"],
  [30 * DAY, "month", "mo"],
  [7 * DAY, "week", "w"],
  [DAY, "day", "d"],
  [60, "hour", "h"],
  [1, "minute", "m"],
] as const;

/** "5m", "3d", "2mo": an age in its largest whole unit, a minute at least. */
export function formatAge(milliseconds: number, locale: string = getLocale()): string {
  const minutes = Math.max(1, milliseconds / 60_000);
  const [size, unit, suffix] = UNITS.find(([size]) => minutes >= size)!;
  const count = Math.floor(minutes / size);
  // Intl's narrow English has "m" for both minutes and months.
  return locale.startsWith("en") ? `${count}${suffix}` : count.toLocaleString(locale, { style: "unit", unit });
}
