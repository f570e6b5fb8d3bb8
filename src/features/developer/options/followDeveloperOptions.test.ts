/*
 * Checks that the store still reports a web update right after a finished check while
 * `forceUpdateReady` is on, and that switching the option off ends it.
 */
import { when } from "mobx";
import { expect, test } from "vitest";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { followDeveloperOptions } from "./followDeveloperOptions";

test("a pretended update outlives a check for updates, and ends with its option", async () => {
  followDeveloperOptions();
  DeveloperOptionsStore.updateOption("forceUpdateReady", true);
  await UpdaterStore.checkForUpdates(true);
  expect(UpdaterStore.updateType).toBe("web");
  DeveloperOptionsStore.updateOption("forceUpdateReady", false);
  await when(() => !UpdaterStore.hasUpdate);
});
