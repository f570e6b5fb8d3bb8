import { expect, test } from "vitest";
import { buildSearchPageItems } from "./searchPages";

test.each([
  [2, 3, 7, "1 2 3"],
  [1, 20, 7, "1 2 3 4 5 6 right 20"],
  [10, 20, 7, "1 left 8 9 10 11 12 right 20"],
  [20, 20, 7, "1 left 15 16 17 18 19 20"],
  [10, 20, 3, "1 left 10 right 20"],
])("page %i of %i with %i buttons shows: %s", (page, pageCount, buttons, items) => {
  expect(buildSearchPageItems(page, pageCount, buttons).join(" ")).toBe(items);
});
