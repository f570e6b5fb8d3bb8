import { expect, test } from "vitest";
import { formatAge } from "./formatAge";

const DAY = 86_400_000;

test.each([
  [-5000, "1m"],
  [3_599_000, "59m"],
  [DAY - 1, "23h"],
  [6.9 * DAY, "6d"],
  [29 * DAY, "4w"],
  [364 * DAY, "12mo"],
  [800 * DAY, "2y"],
])("%d ms are %s", (age, text) => expect(formatAge(age)).toBe(text));

test("another language has its own units", () => expect(formatAge(DAY - 1, "pl")).toBe("23 godz."));
