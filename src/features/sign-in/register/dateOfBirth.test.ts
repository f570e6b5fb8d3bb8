import { expect, test } from "vitest";
import { datePartOrder } from "@/core/util/datePartOrder";
import { daysIn, fromIsoDate, toIsoDate, withPart } from "./dateOfBirth";

test("the date parts are in the order of the language", () => {
  expect(datePartOrder("en-US")).toEqual(["month", "day", "year"]);
  expect(datePartOrder("de")).toEqual(["day", "month", "year"]);
  expect(datePartOrder("ja")).toEqual(["year", "month", "day"]);
});

test.each([
  ["2024-02-29", "year", "2023", ""],
  ["2023-01-31", "month", "4", ""],
  ["2023-01-30", "month", "4", "30"],
] as const)("in the date %s, changing the %s to %s leaves the day %j", (date, part, value, day) => {
  expect(withPart(fromIsoDate(date), part, value).day).toBe(day);
});

test("February keeps 31 days until its year is known", () => {
  const february = { year: "", month: "2", day: "31" };
  expect(daysIn(february)).toBe(31);
  expect(toIsoDate(february)).toBe("");
  expect(toIsoDate({ year: "2001", month: "3", day: "5" })).toBe("2001-03-05");
});
