import { expect, test } from "vitest";
import { findMeant } from "./options";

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
])("whoever types %s and moves on means %s", (text, value) => {
  expect(findMeant(options, text)?.value).toBe(value);
});
