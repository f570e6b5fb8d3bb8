import type { Id } from "@/core/wire/common";
import type { UserRecord } from "@/stores/users/UserRecord";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export interface ModerationProps {
  guildId: Id;
  targetUser: UserRecord;
}

export const MAX_REASON_LENGTH = 512;

/** Tells how a request ended, and returns whether it succeeded. */
export async function toastOutcome(request: Promise<unknown>, success: string, failure: string): Promise<boolean> {
  try {
    await request;
  } catch (error) {
    toastFailure(error, failure);
    return false;
  }
  ToastStore.success(success);
  return true;
}
