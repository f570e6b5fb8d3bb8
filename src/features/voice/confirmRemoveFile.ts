import { t } from "@lingui/core/macro";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Asks before removing a sound or background, which are stored only on this device. */
export function confirmRemoveFile(title: string, remove: () => Promise<void>): void {
  void openConfirm({
    title,
    description: t`To have it back, you would have to upload the file again.`,
    primaryText: t`Remove`,
    onPrimary: remove,
  });
}
