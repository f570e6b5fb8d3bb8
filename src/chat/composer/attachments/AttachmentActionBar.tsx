import { useLingui } from "@lingui/react/macro";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { EyeSlashIcon } from "@phosphor-icons/react/dist/csr/EyeSlash";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { type CloudAttachment, CloudUpload, SPOILER } from "@/stores/drafts/CloudUpload";
import { modal } from "@/uikit/modals/opener";
import { offerUndo } from "@/uikit/toasts/offerUndo";
import { TextareaButton } from "../buttons/TextareaButton";
import styles from "./ChannelAttachmentArea.module.css";

const openAttachmentEdit = modal(() => import("./AttachmentEditModal"));

export function AttachmentActionBar({ attachment }: { attachment: CloudAttachment }) {
  const { t } = useLingui();
  const { id, channelId, flags } = attachment;
  const isSpoiler = (flags & SPOILER) !== 0;
  return (
    <div
      role="toolbar"
      aria-label={t`Attachment Actions`}
      className={styles.actions}
      // Without this, a press on a button would start to drag the tile.
      onMouseDown={(event) => event.stopPropagation()}
      onTouchStart={(event) => event.stopPropagation()}
    >
      <TextareaButton
        compact
        icon={isSpoiler ? EyeSlashIcon : EyeIcon}
        label={isSpoiler ? t`Remove Spoiler` : t`Spoiler Attachment`}
        onClick={() => CloudUpload.updateAttachment(channelId, id, { flags: flags ^ SPOILER })}
      />
      <TextareaButton
        compact
        icon={PencilSimpleIcon}
        label={t`Edit Attachment`}
        onClick={() => void openAttachmentEdit({ attachment })}
      />
      <TextareaButton
        compact
        icon={TrashIcon}
        label={t`Remove Attachment`}
        className={styles.danger}
        onClick={() => offerUndo(CloudUpload.removeFromTextarea(channelId, id))}
      />
    </div>
  );
}
