import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { stubLocalStorage } from "@/core/testing";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { rescueFromTheme } from "./themeRescue";

test("the third start in a row leaves the user's style sheet out, until it is changed", async () => {
  stubLocalStorage();
  await signIn();
  for (let start = 0; start < 3; start++) rescueFromTheme();
  expect(AccessibilityStore.themeOnTrial).toBeNull();

  AccessibilityStore.updateSettings({ customThemeCss: "html { filter: brightness(0) }" });
  rescueFromTheme();
  rescueFromTheme();
  expect(AccessibilityStore.themeOnTrial).toBeNull();
  rescueFromTheme();
  expect(AccessibilityStore.themeOnTrial).toEqual({ css: "" });
  expect(ToastStore.currentToast).not.toBeNull();

  AccessibilityStore.updateSettings({ customThemeCss: "html { filter: none }" });
  await expect.poll(() => AccessibilityStore.themeOnTrial).toBeNull();
});
