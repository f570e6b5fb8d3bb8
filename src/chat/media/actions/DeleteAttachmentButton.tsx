import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import { deleteAttachment } from "@/stores/messages/messageActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { MediaProps } from "../MediaItem";
import { MediaButton } from "./MediaButton";

/** Takes one file out of the user's own message. Shift skips the question. */
export const DeleteAttachmentButton = observer(function DeleteAttachmentButton({
  item,
  message,
  isPreview,
}: MediaProps) {
  const { attachmentId, filename = "" } = item;
  if (isPreview || !attachmentId) return null;
  // The setting is about buttons that cover media. A card has room for its own, except on phones.
  if (item.type === "file" ? MobileLayoutStore.enabled : !AccessibilityStore.showMediaDeleteButton) return null;
  if (!getMessagePermissions(message).canDeleteAttachment) return null;

  const remove = () =>
    deleteAttachment(message.channelId, message.id, attachmentId).catch(() =>
      ToastStore.error(t`The attachment couldn't be deleted. Please try again.`),
    );

  function handleClick({ shiftKey }: MouseEvent) {
    if (shiftKey) return void remove();
    void openConfirm({
      title: t`Delete Attachment`,
      description: t`Remove ${filename} from this message? This cannot be undone.`,
      primaryText: t`Delete`,
      onPrimary: remove,
    });
  }

  return (
    <MediaButton name={t`Delete`} aria-label={t`Delete attachment`} onClick={handleClick}>
      <TrashIcon size={18} />
    </MediaButton>
  );
});
