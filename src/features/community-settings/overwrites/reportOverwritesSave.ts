import { t } from "@lingui/core/macro";
import { isAbortError } from "@/core/http/httpTransport";
import { openAlert } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Waits for a save of overwrites and says how it went. */
export async function reportOverwritesSave(request: Promise<unknown>, success: string): Promise<void> {
  try {
    await request;
    ToastStore.success(success);
  } catch (error) {
    if (isAbortError(error)) return;
    await openAlert({
      title: t`Failed to update channel permissions`,
      message: t`We couldn't save your channel permission changes at this time.`,
    });
  }
}
