import { t } from "@lingui/core/macro";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { deleteMessage } from "@/stores/messages/messageActions";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { openConfirm } from "@/uikit/modals/dialogs";
import { MessagePreview } from "../row/MessagePreview";

/** Asks before deleting a message, and shows it in the dialog. */
export function confirmDeleteMessage(message: MessageRecord, onDelete?: () => void): void {
  void openConfirm({
    title: t`Delete Message`,
    description: t`This will create a rift in the space-time continuum and cannot be undone.`,
    preview: <MessagePreview message={message} />,
    primaryText: t`Delete`,
    // The "d" that opens the dialog may begin a text for the composer, whose next Space or Enter must not press "Delete".
    focusesQuestion: KeyboardModeStore.keyboardModeEnabled,
    onPrimary: () => {
      // `deleteMessage` shows its errors itself.
      deleteMessage(message.channelId, message.id).catch(() => {});
      onDelete?.();
    },
  });
}
