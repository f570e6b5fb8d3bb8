/*
 * Checks against the real stores that a forced web update is put back after a check for updates,
 * and that it goes away once the option is off.
 */
import { when } from "mobx";
import { expect, test } from "vitest";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { applyDeveloperOptions } from "./applyDeveloperOptions";

test("an update simulated by a developer option survives update checks, and ends with the option", async () => {
  applyDeveloperOptions();
  DeveloperOptionsStore.updateOption("forceUpdateReady", true);
  await UpdaterStore.checkForUpdates(true);
  expect(UpdaterStore.updateType).toBe("web");
  DeveloperOptionsStore.updateOption("forceUpdateReady", false);
  // Switching the option off starts a check that nothing here can await, so the test waits for the
  // store.
  await when(() => !UpdaterStore.hasUpdate);
});
