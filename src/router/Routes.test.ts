import { expect, test } from "vitest";
import { getRedirectPath } from "./getRedirectPath";
import { Routes } from "./Routes";

test("a value can't add segments to a path", () => {
  expect(Routes.inviteLogin("../a/b?c")).toBe("/invite/..%2Fa%2Fb%3Fc/login");
  expect(Routes.channel({ id: "5" }, "6")).toBe("/channels/@me/5/6");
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

test.each([
  ["/channels/7/8?tab=x#top", "/channels/7/8?tab=x#top"],
  ["/oauth2/authorize?client_id=1", "/oauth2/authorize?client_id=1"],
  ["https://evil.example/channels/7", "/channels/@me"],
  ["//evil.example", "/channels/@me"],
  ["/\\evil.example", "/channels/@me"],
  ["/.//evil.example", "/channels/@me"],
  ["javascript:alert(1)", "/channels/@me"],
  ["/login?redirect_to=/login", "/channels/@me"],
  ["/login/", "/channels/@me"],
  ["/register//?redirect_to=/login", "/channels/@me"],
  ["/api/instance", "/channels/@me"],
  ["", "/channels/@me"],
])("with the redirect target %j, signing in leads to %s", (wanted, target) => {
  expect(getRedirectPath(wanted)).toBe(target);
});
