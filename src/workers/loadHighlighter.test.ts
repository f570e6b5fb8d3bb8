import { expect, test } from "vitest";
import { loadHighlighter } from "./loadHighlighter";

test("code is highlighted with the languages embedded in it", async () => {
  const highlight = await loadHighlighter("jsx");
  expect(highlight("const a = <b>c</b>;")).toContain("hljs-tag");
});
