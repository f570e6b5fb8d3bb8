import { t } from "@lingui/core/macro";
import { alertFailure } from "@/uikit/modals/alertFailure";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Waits for a save of overwrites and says how it went. */
export async function reportOverwritesSave<Result>(
  request: Promise<Result>,
  describe: (result: Result) => string,
): Promise<void> {
  try {
    ToastStore.success(describe(await request));
  } catch (error) {
    alertFailure(
      error,
      t`Failed to update channel permissions`,
      t`We couldn't save your channel permission changes at this time.`,
    );
  }
}
