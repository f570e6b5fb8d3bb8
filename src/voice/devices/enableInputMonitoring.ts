import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { openDesktopPermissionSettings } from "./DesktopPermissions";
import { InputMonitoring } from "./InputMonitoring";

/** Checks the permission again, and leads to the system's settings while it is missing. Resolves with whether it is granted. */
export async function enableInputMonitoring(): Promise<boolean> {
  const isGranted = await InputMonitoring.check();
  if (isGranted) {
    ToastStore.success(t`Input Monitoring enabled`);
    InputMonitoring.reapplyGlobalShortcuts();
  } else {
    await openDesktopPermissionSettings("input-monitoring");
    ToastStore.createToast({
      type: "info",
      children: t`Please enable Nembra in System Settings → Privacy & Security → Input Monitoring.`,
    });
  }
  return isGranted;
}
