export type DatePart = "year" | "month" | "day";

const isPart = (type: string): type is DatePart => type === "year" || type === "month" || type === "day";

/** The order in which people of this language write a date. */
export function datePartOrder(locale: string): DatePart[] {
  const format = new Intl.DateTimeFormat(locale, { year: "numeric", month: "2-digit", day: "2-digit" });
  return format
    .formatToParts(new Date(2000, 0, 1))
    .map(({ type }) => type)
    .filter(isPart);
}
