import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Returns whether slowmode lets the user send a message now. If not, a toast says so. */
export function checkSlowmode(channelId: Id): boolean {
  if (SlowmodeStore.getRemaining(channelId) === 0) return true;
  ToastStore.error(t`You are in slowmode. Please wait before sending another message.`);
  return false;
}
