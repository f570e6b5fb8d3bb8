import { expect, it } from "vitest";
import { SegmentManager } from "./SegmentManager";

const mention = { type: "user", id: "7", displayText: "@ada#0001 ", actualText: "<@7> " } as const;

it.each([
  ["behind it", "hi @ada#0001 there", "hi <@7> there"],
  ["a blank right behind it", "hi @ada#0001  ", "hi <@7>  "],
  ["before it", "oh, hi @ada#0001 ", "oh, hi <@7> "],
  ["into it", "hi @adda#0001 ", "hi @adda#0001 "],
  ["over all of it", "hi", "hi"],
])("keeps a mention when the user types %s", (_, after, markup) => {
  const manager = new SegmentManager();
  manager.handleTextChange("hi @a");
  expect(manager.replace(3, 5, mention)).toBe("hi @ada#0001 ");
  manager.handleTextChange(after);
  expect(manager.toMarkup(after)).toBe(markup);
});
