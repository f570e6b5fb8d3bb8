import { getPhonePlugin } from "./NativeUtils";

/** The phone shell's plugin for remote notifications. */
export interface PushPlugin {
  checkPermissions(): Promise<{ receive: string }>;
  requestPermissions(): Promise<{ receive: string }>;
  /** The token arrives as the event "registration". */
  register(): Promise<void>;
  unregister?(): Promise<void>;
  /** Removes the pushes that the system still shows with this `target_user_id`. */
  clearDelivered?(account: { userId: string }): Promise<void>;
  addListener(event: "registration", listener: (token: { value?: string }) => void): Promise<unknown>;
  addListener(event: "registrationError", listener: (error: unknown) => void): Promise<unknown>;
  addListener(event: "action", listener: (action: { notification?: { data?: unknown } }) => void): Promise<unknown>;
}

export interface LocalNotification {
  id: number;
  title: string;
  body: string;
  actionTypeId: string;
  extra: { url?: string; target_user_id?: string; channel_id?: string };
  ongoing?: boolean;
  /** Shown without sound or vibration. */
  silent?: boolean;
  autoCancel?: boolean;
}

interface NotificationActionType {
  id: string;
  actions: { id: string; title: string; foreground: boolean; destructive: boolean }[];
}

/** The phone shell's plugin for notifications that the page raises. */
export interface LocalNotificationsPlugin {
  checkPermissions?(): Promise<{ display: string }>;
  requestPermissions?(): Promise<{ display: string }>;
  registerActionTypes?(options: { types: NotificationActionType[] }): Promise<void>;
  schedule(options: { notifications: LocalNotification[] }): Promise<unknown>;
  cancel(options: { notifications: { id: number }[] }): Promise<void>;
  addListener(
    event: "action",
    listener: (action: { actionId?: string; notification?: { extra?: unknown } }) => void,
  ): Promise<unknown>;
}

export const getPushPlugin = () => getPhonePlugin<PushPlugin>("PushNotifications");
export const getLocalNotificationsPlugin = () => getPhonePlugin<LocalNotificationsPlugin>("LocalNotifications");
