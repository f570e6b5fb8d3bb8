import { expect, test } from "vitest";
import { appHistory } from "./history";
import { returnToList } from "./navigateWithBackStack";

const LIST = "/channels/7";

test.each([
  ["from its list", [LIST, "/channels/7/8"]],
  ["from its list, before a sheet and another channel", [LIST, "/channels/7/8", "/channels/7/8", "/channels/7/9/10"]],
  ["directly, without its list", ["/channels/7/8"]],
])("after leaving a channel that was opened %s, Back leads to the page before", (_, visited) => {
  for (const path of [LIST, "/channels/77", ...visited]) appHistory.push(path);
  returnToList(LIST);
  expect(appHistory.location.pathname).toBe(LIST);
  appHistory.back();
  expect(appHistory.location.pathname).toBe("/channels/77");
});
