import type { Id } from "@/core/wire/common";
import type { UserRecord } from "@/stores/users/UserRecord";
import { toastReason } from "@/uikit/forms/toastFailure";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export interface ModerationProps {
  guildId: Id;
  targetUser: UserRecord;
}

export const MAX_REASON_LENGTH = 512;

/** Shows a toast with the request's outcome, and returns whether it succeeded. */
export async function toastOutcome(request: Promise<unknown>, success: string, failure: string): Promise<boolean> {
  try {
    await request;
  } catch (error) {
    toastReason(error, failure);
    return false;
  }
  ToastStore.success(success);
  return true;
}
