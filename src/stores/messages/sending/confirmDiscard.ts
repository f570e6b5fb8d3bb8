import { t } from "@lingui/core/macro";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Asks before a message goes that nobody but its author has ever seen: one that failed, or that waits for its time. */
export function confirmDiscard(discard: () => unknown): void {
  void openConfirm({
    title: t`Delete Message`,
    description: t`It won't be sent, and what you wrote will be lost.`,
    primaryText: t`Delete`,
    onPrimary: discard,
  });
}
