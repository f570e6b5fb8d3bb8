import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { pushSubscriptions, unregisterPushSubscriptions } from "./PushSubscriptionService";

/** Removes the push subscriptions of all the user's devices. Shows an error if that fails. */
export async function forgetPushSubscriptions(): Promise<boolean> {
  const isDone = await unregisterPushSubscriptions({ everywhere: true });
  await pushSubscriptions.refresh();
  if (!isDone) ToastStore.error(t`Some push subscriptions could not be removed. Please try again.`);
  return isDone;
}
