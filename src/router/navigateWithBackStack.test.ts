import { expect, test } from "vitest";
import { appHistory } from "./history";
import { returnToList } from "./navigateWithBackStack";

const LIST = "/channels/7";

test.each([
  ["from its list", [LIST, "/channels/7/8"]],
  ["and a sheet or another channel after it", [LIST, "/channels/7/8", "/channels/7/8", "/channels/7/9/10"]],
  ["without its list", ["/channels/7/8"]],
])("after leaving a channel that was opened %s, Back leads to what came before", (_, visited) => {
  for (const path of [LIST, "/channels/77", ...visited]) appHistory.push(path);
  returnToList(LIST);
  expect(appHistory.location.pathname).toBe(LIST);
  appHistory.back();
  expect(appHistory.location.pathname).toBe("/channels/77");
});
