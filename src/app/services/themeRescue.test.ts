import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { stubLocalStorage } from "@/core/testing";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { rescueFromTheme } from "./themeRescue";

test("the third start in a row leaves the user's style sheet out, and says so", async () => {
  stubLocalStorage();
  await signIn();
  void rescueFromTheme();
  void rescueFromTheme();
  expect(AccessibilityStore.isThemeOff).toBe(false);
  void rescueFromTheme();
  // Without a connection, too, but then there are no settings to lead to.
  expect(AccessibilityStore.isThemeOff).toBe(true);
  expect(ToastStore.currentToast).toBeNull();
  GatewayConnectionStore.setReady();
  await expect.poll(() => ToastStore.currentToast).not.toBeNull();
});
