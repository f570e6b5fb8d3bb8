import { t } from "@lingui/core/macro";
import { runInAction, when } from "mobx";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { AppStorage } from "@/core/storage/AppStorage";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openUserSettings } from "@/open/settings";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const STORAGE_KEY = "startsWithOwnTheme";
const STARTS_IN_VAIN = 3;
const PERIOD_MS = 60_000;
const TIME_TO_READ = 15_000;

/**
 * Turns off the user's style sheet at the third start within a minute. It may hide the whole app, and neither shells nor
 * installed web apps have an address bar for "?safe-theme".
 */
export async function disableThemeAfterRestarts(): Promise<void> {
  const now = Date.now();
  const before = AppStorage.getJSON<number[]>(STORAGE_KEY) ?? [];
  const starts = [...before.filter((time) => now - time < PERIOD_MS), now];
  if (starts.length < STARTS_IN_VAIN) return void AppStorage.setJSON(STORAGE_KEY, starts);

  AppStorage.removeItem(STORAGE_KEY);
  runInAction(() => {
    AccessibilityStore.isCustomThemeOff = true;
  });
  await when(() => GatewayConnectionStore.isReady);
  const toast = ToastStore.createToast({
    type: "info",
    children: t`Your own theme is off until the next start, in case it hides something. Press here to change it.`,
    timeout: TIME_TO_READ,
    onClick() {
      ToastStore.destroyToast(toast);
      void openUserSettings({ initialTab: "appearance", initialSubtab: "theme" });
    },
  });
}
