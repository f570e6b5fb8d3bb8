import { t } from "@lingui/core/macro";
import { pinMessage, unpinMessage } from "@/stores/messages/collections/pinActions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { openConfirm } from "@/uikit/modals/dialogs";
import { MessagePreview } from "../row/MessagePreview";

/** Asks before pinning or unpinning a message, and shows it in the dialog. */
export function confirmPinMessage(message: MessageRecord): void {
  const { channelId, id, pinned } = message;
  const question = pinned
    ? {
        title: t`Unpin Message`,
        description: t`Do you want to send this pin back to the future?`,
        primaryText: t`Unpin it`,
        onPrimary: () => unpinMessage(channelId, id),
      }
    : {
        title: t`Pin it. Pin it good.`,
        description: t`Pin this message to the channel for all to see. Unless ... you're chicken.`,
        primaryText: t`Pin it real good`,
        primaryVariant: "primary" as const,
        onPrimary: () => pinMessage(channelId, id),
      };
  void openConfirm({
    ...question,
    preview: <MessagePreview message={message} />,
  });
}
