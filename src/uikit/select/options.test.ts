import { expect, test } from "vitest";
import { findMatchingOption } from "./options";

const options = [
  { value: 17, label: "Seventeen" },
  { value: 7, label: "Seven" },
  { value: 8, label: "Eight", isDisabled: true },
  { value: 18, label: "Eighteen" },
];

test.each([
  ["007", 7],
  ["SEVEN", 7],
  ["teen", 17],
  ["eight", 18],
  ["nine", undefined],
])("typing %s matches the option %s", (text, value) => {
  expect(findMatchingOption(options, text)?.value).toBe(value);
});
