import { t } from "@lingui/core/macro";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Another account can't send this one's files. Asks, if any are on their way, before `leave` changes to it. */
export function confirmLeavingFiles(leave: () => Promise<void>): Promise<void> {
  if (!CloudUpload.isSending) return leave();
  return openConfirm({
    title: t`Switch Accounts`,
    description: t`Some of your files aren't sent yet. If you switch accounts now, you will have to attach them again.`,
    primaryText: t`Switch Accounts`,
    onPrimary: leave,
  });
}
