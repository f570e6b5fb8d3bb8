import { AppStorage } from "@/core/storage/AppStorage";
import type { Id } from "@/core/wire/common";

const KEY = "shellNotifications";
const MAX_KEPT = 500;

/** A shell can't list what it shows, so that is kept on the device, beyond a reload. It holds no text. */
interface ShellNotification {
  /** Text from the desktop shell, a number on the phone. */
  id: string | number;
  userId?: Id;
  url?: string;
}

export function getShellNotifications(): ShellNotification[] {
  const stored = AppStorage.getJSON<ShellNotification[]>(KEY);
  return Array.isArray(stored) ? stored : [];
}

export function rememberShellNotification(notification: ShellNotification): void {
  const others = getShellNotifications().filter(({ id }) => id !== notification.id);
  AppStorage.setJSON(KEY, [...others, notification].slice(-MAX_KEPT));
}

export function forgetShellNotifications(ids: readonly ShellNotification["id"][]): void {
  const rest = getShellNotifications().filter(({ id }) => !ids.includes(id));
  AppStorage.setJSON(KEY, rest);
}
