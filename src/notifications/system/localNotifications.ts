import { t } from "@lingui/core/macro";
import {
  getLocalNotificationsPlugin,
  type LocalNotification,
  type LocalNotificationsPlugin,
} from "@/core/shell/phoneNotifications";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { forgetShellNotifications, rememberShellNotification } from "./shellNotifications";

const log = new Logger("Notification");

const ONGOING_CALL_ID = 99_999;
const FIRST_ID = 100_000;
const LAST_ID = 2_147_483_000;

interface Notice {
  title: string;
  body: string;
  url?: string;
  channelId?: Id;
}

let lastId = FIRST_ID;
let registeringActions: Promise<void> | undefined;

function nextLocalNotificationId(): number {
  lastId = lastId < LAST_ID ? lastId + 1 : FIRST_ID;
  return lastId;
}

async function registerNotificationActionTypes(plugin: LocalNotificationsPlugin): Promise<void> {
  const opening = (id: string, title: string) => ({ id, title, foreground: true, destructive: false });
  const ending = (id: string, title: string) => ({ id, title, foreground: false, destructive: true });
  const types = [
    { id: "nembra_message", actions: [opening("open_message", t`Open`)] },
    {
      id: "nembra_incoming_call",
      actions: [opening("answer_call", t({ message: "Answer", comment: "a call" })), ending("reject_call", t`Decline`)],
    },
    { id: "nembra_ongoing_call", actions: [ending("hangup_call", t`Hang up`)] },
  ];
  try {
    await plugin.registerActionTypes?.({ types });
  } catch (error) {
    log.warn("Failed to register notification actions", error);
  }
}

/** Resolves to the notification's id, or to null outside the phone shell or if the shell fails. */
async function schedule(
  { title, body, url, channelId }: Notice,
  options: Omit<LocalNotification, "title" | "body" | "extra">,
): Promise<number | null> {
  const plugin = getLocalNotificationsPlugin();
  if (!plugin) return null;
  const extra = { url, channel_id: channelId, target_user_id: UserStore.currentUserId ?? undefined };
  rememberShellNotification({ id: options.id, userId: extra.target_user_id, url });
  registeringActions ??= registerNotificationActionTypes(plugin);
  await registeringActions;
  try {
    await plugin.schedule({ notifications: [{ ...options, title, body, extra }] });
    return options.id;
  } catch (error) {
    log.warn("Failed to schedule a local notification", error);
    return null;
  }
}

export const showLocalNotification = (notice: Notice) =>
  schedule(notice, { id: nextLocalNotificationId(), actionTypeId: "nembra_message" });

export const showIncomingCallNotification = (notice: Notice, silent: boolean) =>
  schedule(notice, { id: nextLocalNotificationId(), actionTypeId: "nembra_incoming_call", silent });

export const showOngoingCallNotification = (notice: Notice) =>
  schedule(notice, { id: ONGOING_CALL_ID, actionTypeId: "nembra_ongoing_call", ongoing: true, autoCancel: false });

export const cancelOngoingCallNotification = () => cancelLocalNotifications([ONGOING_CALL_ID]);

export async function cancelLocalNotifications(ids: readonly number[]): Promise<void> {
  const plugin = getLocalNotificationsPlugin();
  if (!plugin || ids.length === 0) return;
  forgetShellNotifications(ids);
  try {
    await plugin.cancel({ notifications: ids.map((id) => ({ id })) });
  } catch (error) {
    log.warn("Failed to cancel local notifications", error);
  }
}
