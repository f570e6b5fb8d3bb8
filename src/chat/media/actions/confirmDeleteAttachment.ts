import { t } from "@lingui/core/macro";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { deleteAttachment } from "@/stores/messages/messageActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { MediaProps } from "../MediaItem";

/** Returns whether the user may delete a file. Always false in previews and forwarded messages. */
export const canDeleteAttachment = ({ item, message, isPreview }: MediaProps): boolean =>
  !isPreview &&
  message.attachments.some(({ id }) => id === item.attachmentId) &&
  getMessagePermissions(message).canDeleteAttachment;

interface DeletionOptions {
  deletesWithoutAsking?: boolean;
  onDeleted?: () => void;
}

/** Deletes one file of a message, after a confirmation unless `deletesWithoutAsking` is set. */
export function confirmDeleteAttachment({ item, message }: MediaProps, options: DeletionOptions): void {
  const { attachmentId = "", filename = "" } = item;
  const remove = () =>
    deleteAttachment(message.channelId, message.id, attachmentId).then(options.onDeleted, () =>
      ToastStore.error(t`The attachment couldn't be deleted. Please try again.`),
    );
  if (options.deletesWithoutAsking) return void remove();
  void openConfirm({
    title: t`Delete Attachment`,
    description: t`Remove ${filename} from this message? This cannot be undone.`,
    primaryText: t`Delete`,
    onPrimary: remove,
  });
}
