import { t } from "@lingui/core/macro";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Asks before deleting a message that was never posted: a failed or a scheduled one. */
export function confirmDiscard(discard: () => unknown): void {
  void openConfirm({
    title: t`Delete Message`,
    description: t`It won't be sent, and what you wrote will be lost.`,
    primaryText: t`Delete`,
    onPrimary: discard,
  });
}
