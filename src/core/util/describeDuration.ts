import { plural, t } from "@lingui/core/macro";
import { getLocale } from "../i18n/i18n";

const MINUTE = 60;
const DAY = 86_400;

/** Lengths in seconds, the longest first. */
const UNITS: readonly (readonly [length: number, describe: (count: number) => string])[] = [
  [365 * DAY, (count) => plural(count, { one: "# year", other: "# years" })],
  [43_800 * MINUTE, (count) => plural(count, { one: "# month", other: "# months" })],
  [7 * DAY, (count) => plural(count, { one: "# week", other: "# weeks" })],
  [DAY, (count) => plural(count, { one: "# day", other: "# days" })],
  [3600, (count) => plural(count, { one: "# hour", other: "# hours" })],
  [MINUTE, (count) => plural(count, { one: "# minute", other: "# minutes" })],
];

/** "2 days", "90 minutes": in the largest unit, up to days, that gives a whole number. */
export function describeDuration(seconds: number): string {
  const [length, describe] = UNITS.find(([length]) => length <= DAY && seconds % length === 0) ?? [];
  return describe ? describe(seconds / length!) : plural(seconds, { one: "# second", other: "# seconds" });
}

/** "50 seconds", "2 hours and 5 minutes": rounded to minutes, for how long something has taken. */
export function describeElapsed(seconds: number): string {
  if (seconds < 10) return t`a few seconds`;
  if (seconds < MINUTE) return describeDuration(Math.floor(seconds));
  let rest = Math.round(seconds / MINUTE) * MINUTE;
  const parts: string[] = [];
  for (const [length, describe] of UNITS) {
    const count = Math.floor(rest / length);
    rest -= count * length;
    if (count > 0) parts.push(length === MINUTE && count === 1 ? t`a minute` : describe(count));
  }
  return new Intl.ListFormat(getLocale(), { type: "conjunction" }).format(parts);
}
