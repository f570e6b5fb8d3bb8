import type { DatePart } from "@/core/util/datePartOrder";

/** The chosen parts: whole numbers as text, or empty. */
export interface DateParts {
  year: string;
  month: string;
  day: string;
}

const NO_DATE: DateParts = { year: "", month: "", day: "" };

/** The greatest age that can be chosen, in years. */
const OLDEST = 150;

export function monthNames(locale: string): string[] {
  const format = new Intl.DateTimeFormat(locale, { month: "long" });
  return Array.from({ length: 12 }, (_, month) => format.format(new Date(2000, month, 1)));
}

export const latestYear = () => new Date().getFullYear();
export const earliestYear = () => latestYear() - OLDEST;

/** Returns 31 until month and year are known. */
export const daysIn = ({ year, month }: DateParts): number =>
  year && month ? new Date(Number(year), Number(month), 0).getDate() : 31;

/** Returns the parts after a choice. A day that the month doesn't have is cleared. */
export function withPart(parts: DateParts, part: DatePart, value: string): DateParts {
  const changed = { ...parts, [part]: value };
  return Number(changed.day) > daysIn(changed) ? { ...changed, day: "" } : changed;
}

/** Returns a text like "2001-02-03", or an empty one while a part is missing. */
export function toIsoDate({ year, month, day }: DateParts): string {
  return year && month && day ? `${year.padStart(4, "0")}-${month.padStart(2, "0")}-${day.padStart(2, "0")}` : "";
}

export function fromIsoDate(text: string): DateParts {
  const [year = "", month = "", day = ""] = text.split("-").map((part) => String(Number(part)));
  return text ? { year, month, day } : NO_DATE;
}
