import { t } from "@lingui/core/macro";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { openConfirm } from "@/uikit/modals/dialogs";
import { MessagePreview } from "../row/MessagePreview";

/** Shows the text that somebody has saved while this one was being written. */
export function confirmOverwriteMessage(message: MessageRecord, onOverwrite: () => void): void {
  void openConfirm({
    title: t`This message has changed`,
    description: t`It was edited in another window or on another device while you were writing. Your text would replace this one:`,
    preview: <MessagePreview message={message} />,
    primaryText: t`Replace`,
    onPrimary: onOverwrite,
  });
}
