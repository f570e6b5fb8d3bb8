import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { stubLocalStorage } from "@/core/testing";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { disableThemeAfterRestarts } from "./themeRescue";

test("the third start within a minute turns off the user's style sheet, and a toast says so", async () => {
  stubLocalStorage();
  await signIn();
  void disableThemeAfterRestarts();
  void disableThemeAfterRestarts();
  expect(AccessibilityStore.isCustomThemeOff).toBe(false);
  void disableThemeAfterRestarts();
  // Turning off the style sheet needs no connection. The toast waits for one, as it leads to the settings.
  expect(AccessibilityStore.isCustomThemeOff).toBe(true);
  expect(ToastStore.currentToast).toBeNull();
  GatewayConnectionStore.setReady();
  await expect.poll(() => ToastStore.currentToast).not.toBeNull();
});
