import { expect, test } from "vitest";
import { loadLanguage, renderCode } from "./renderCode";

test("code is highlighted with the languages embedded in it", async () => {
  await loadLanguage("jsx");
  expect(renderCode("const a = <b>c</b>;", "jsx")).toContain("hljs-tag");
});
