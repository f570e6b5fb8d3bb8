import { getPage } from "@/core/shell/environment";
import { getDesktopBridge, isNativeMobile } from "@/core/shell/NativeUtils";
import { getLocalNotificationsPlugin, getPushPlugin } from "@/core/shell/phoneNotifications";
import { Logger } from "@/core/util/Logger";
import { hasBrowserPermission } from "./displayNotification";

const log = new Logger("Notification");

/** Returns whether a phone may both receive pushes and display notifications. */
async function hasPhonePermissions(method: "checkPermissions" | "requestPermissions"): Promise<boolean> {
  try {
    if ((await getPushPlugin()?.[method]())?.receive !== "granted") return false;
    const local = await getLocalNotificationsPlugin()?.[method]?.();
    return !local || local.display === "granted";
  } catch (error) {
    log.error("Failed to request native push permissions", error);
    return false;
  }
}

export async function hasNotificationPermission(): Promise<boolean> {
  if (getDesktopBridge()) return true;
  return isNativeMobile() ? hasPhonePermissions("checkPermissions") : hasBrowserPermission();
}

/** Asks the user for the permission, if the system has a prompt for it. A failure counts as a refusal. */
export async function askSystemPermission(): Promise<boolean> {
  if (getDesktopBridge()) return true;
  if (isNativeMobile()) return hasPhonePermissions("requestPermissions");
  try {
    return (await getPage()?.Notification?.requestPermission()) === "granted";
  } catch (error) {
    log.warn("Failed to ask for the notification permission", error);
    return false;
  }
}
