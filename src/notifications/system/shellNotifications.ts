import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";

const MAX_KEPT = 500;

/** A notification in a shell. Stored on the device, without its text, because shells can't list notifications. */
interface ShellNotification {
  /** A string from the desktop shell, a number on the phone. */
  id: string | number;
  userId?: Id;
  url?: string;
}

const shown = observable.map<string, ShellNotification>([], { deep: false });
persistStore({ shown }, "ShellNotificationStore", ["shown"]);

export const getShellNotifications = (): ShellNotification[] => [...shown.values()];

export const rememberShellNotification = action((notification: ShellNotification): void => {
  shown.set(String(notification.id), notification);
  for (const id of [...shown.keys()].slice(0, -MAX_KEPT)) shown.delete(id);
});

export const forgetShellNotifications = action((ids: readonly ShellNotification["id"][]): void => {
  for (const id of ids) shown.delete(String(id));
});
