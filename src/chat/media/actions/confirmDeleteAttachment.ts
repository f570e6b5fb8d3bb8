import { t } from "@lingui/core/macro";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { deleteAttachment } from "@/stores/messages/messageActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { MediaProps } from "../MediaItem";

/** Not for what the message only forwards. */
export const canDeleteAttachment = ({ item, message, isPreview }: MediaProps): boolean =>
  !isPreview &&
  message.attachments.some(({ id }) => id === item.attachmentId) &&
  getMessagePermissions(message).canDeleteAttachment;

interface DeletionOptions {
  /** Asks nothing. */
  isCertain?: boolean;
  onDeleted?: () => void;
}

/** Takes one file out of the user's own message. */
export function confirmDeleteAttachment({ item, message }: MediaProps, options: DeletionOptions): void {
  const { attachmentId = "", filename = "" } = item;
  const remove = () =>
    deleteAttachment(message.channelId, message.id, attachmentId).then(options.onDeleted, () =>
      ToastStore.error(t`The attachment couldn't be deleted. Please try again.`),
    );
  if (options.isCertain) return void remove();
  void openConfirm({
    title: t`Delete Attachment`,
    description: t`Remove ${filename} from this message? This cannot be undone.`,
    primaryText: t`Delete`,
    onPrimary: remove,
  });
}
