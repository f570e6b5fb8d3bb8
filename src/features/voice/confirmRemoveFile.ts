import { t } from "@lingui/core/macro";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Sounds and backgrounds lie on this device alone. */
export function confirmRemoveFile(title: string, remove: () => Promise<void>): void {
  void openConfirm({
    title,
    description: t`To have it back, you would have to upload the file again.`,
    primaryText: t`Remove`,
    onPrimary: remove,
  });
}
