import { t } from "@lingui/core/macro";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Calls `leave` to switch accounts. Asks first if files aren't sent yet, because the next account can't send them. */
export function confirmAccountSwitch(leave: () => Promise<void>): Promise<void> {
  if (!CloudUpload.isSending) return leave();
  return openConfirm({
    title: t`Switch Accounts`,
    description: t`Some of your files aren't sent yet. If you switch accounts now, you will have to attach them again.`,
    primaryText: t`Switch Accounts`,
    onPrimary: leave,
  });
}
