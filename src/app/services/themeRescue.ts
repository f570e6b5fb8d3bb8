import { t } from "@lingui/core/macro";
import { runInAction, when } from "mobx";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { AppStorage } from "@/core/storage/AppStorage";
import { WindowStore } from "@/core/window/WindowStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openUserSettings } from "@/open/settings";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const STORAGE_KEY = "startsWithOwnTheme";
const STARTS_IN_VAIN = 3;
const PERIOD_MS = 60_000;
const TIME_TO_READ = 15_000;

const setTrial = (theme: typeof AccessibilityStore.themeOnTrial) =>
  runInAction(() => {
    AccessibilityStore.themeOnTrial = theme;
  });

/**
 * A style sheet can hide everything, and shells and installed apps have no address bar for "?safe-theme". Whoever sees
 * nothing starts the app again and again: the third start in a minute leaves the user's own style sheet out.
 */
export async function rescueFromTheme(): Promise<void> {
  const { customThemeCss } = AccessibilityStore;
  // A browser that restores its windows starts many at once, most of them in the background.
  if (!customThemeCss || !WindowStore.visible) return;
  const now = Date.now();
  const before = AppStorage.getJSON<number[]>(STORAGE_KEY) ?? [];
  const starts = [...before.filter((time) => now - time < PERIOD_MS), now];
  if (starts.length < STARTS_IN_VAIN) return void AppStorage.setJSON(STORAGE_KEY, starts);

  AppStorage.removeItem(STORAGE_KEY);
  setTrial({ css: "" });
  void when(() => AccessibilityStore.customThemeCss !== customThemeCss).then(() => setTrial(null));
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
