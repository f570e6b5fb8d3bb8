import { t } from "@lingui/core/macro";
import type { StatusType } from "@/core/api/constants";
import { StatusExpiryService } from "@/core/settings/StatusExpiryService";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Sets the user's status, for `durationMs` or until it is changed. Shows a toast if that fails. */
export async function chooseStatus(status: StatusType, durationMs: number | null = null): Promise<void> {
  const isSaved = await StatusExpiryService.setActiveStatusExpiry({ status, durationMs });
  if (!isSaved) ToastStore.error(t`Your status was not changed. Please try again.`);
}
