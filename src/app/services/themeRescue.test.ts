import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { stubLocalStorage } from "@/core/testing";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { rescueFromTheme } from "./themeRescue";

test("the third start in a row leaves the user's style sheet out, until it is changed", async () => {
  stubLocalStorage();
  await signIn();
  for (let start = 0; start < 3; start++) void rescueFromTheme();
  expect(AccessibilityStore.themeOnTrial).toBeNull();

  AccessibilityStore.updateSettings({ customThemeCss: "html { filter: brightness(0) }" });
  void rescueFromTheme();
  void rescueFromTheme();
  expect(AccessibilityStore.themeOnTrial).toBeNull();
  void rescueFromTheme();
  // Without a connection, too, but then there are no settings to lead to.
  expect(AccessibilityStore.themeOnTrial).toEqual({ css: "" });
  expect(ToastStore.currentToast).toBeNull();
  GatewayConnectionStore.setReady();
  await expect.poll(() => ToastStore.currentToast).not.toBeNull();

  AccessibilityStore.updateSettings({ customThemeCss: "html { filter: none }" });
  await expect.poll(() => AccessibilityStore.themeOnTrial).toBeNull();
});
