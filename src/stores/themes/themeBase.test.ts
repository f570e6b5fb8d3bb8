import { expect, test } from "vitest";
import { readThemeBase, writeThemeBase } from "./themeBase";

test("a shared style sheet says which theme it was made for, and only the last one", () => {
  const shared = writeThemeBase(writeThemeBase(":root { --x: 1; }", "light"), "coal");
  expect(readThemeBase(shared)).toEqual({ css: ":root { --x: 1; }", base: "coal" });
  expect(readThemeBase("/* Made for the pink theme */")).toEqual({ css: "/* Made for the pink theme */" });
});
