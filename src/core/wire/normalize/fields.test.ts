import { expect, onTestFinished, test, vi } from "vitest";
import { id, listOf, shape, string } from "./fields";

test("the reason for dropping a list item is logged once, without the item's values", () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  onTestFinished(() => warn.mockRestore());
  const read = listOf(shape<{ id: string; name: string }>({ id, name: string }));
  const items = ["1", "secret", "secret"].map((id) => ({ id, name: "Ada" }));
  expect(read(items)).toEqual([{ id: "1", name: "Ada" }]);
  expect(warn.mock.calls.map((words) => words.at(-1))).toEqual([
    "Left out: id: expected an id, in an item with id, name",
  ]);
});
