import { getPushPlugin } from "@/core/shell/phoneNotifications";
import type { Id } from "@/core/wire/common";
import { closeNotifications, waitForPendingNotifications } from "./displayNotification";

/** How long the sign-out waits. The shell or the browser may never answer. */
const TIMEOUT_MS = 2000;

/** Closes the notifications of an account that has signed out. Other accounts keep theirs. */
export async function closeAccountNotifications(userId: Id): Promise<void> {
  const closing = Promise.all([
    waitForPendingNotifications().then(() => closeNotifications((target) => target.userId === userId)),
    getPushPlugin()?.clearDelivered?.({ userId }),
  ]);
  await Promise.race([closing, new Promise((resolve) => setTimeout(resolve, TIMEOUT_MS))]);
}
