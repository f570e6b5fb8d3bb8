import { expect, test } from "vitest";
import { Routes } from "./Routes";

test("data can't leave its segment of a path", () => {
  expect(Routes.inviteLogin("../a/b?c")).toBe("/invite/..%2Fa%2Fb%3Fc/login");
  expect(Routes.guildChannel("@me", "5")).toBe("/channels/@me/5");
  expect(Routes.guildChannel("7", "")).toBe("/channels/7");
});

test.each([
  ["/channels/@me", true],
  ["/channels/@me/5", false],
  ["/channels/7", true],
  ["/channels/7/8", false],
  ["/channels/@favorites/8", true],
  ["/you", true],
  ["/bookmarks", false],
])("bottom navigation on %s: %s", (pathname, isShown) => {
  expect(Routes.hasBottomNavigation(pathname)).toBe(isShown);
});
