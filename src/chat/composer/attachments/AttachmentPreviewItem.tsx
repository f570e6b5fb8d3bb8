import { useSortable } from "@dnd-kit/sortable";
import { useLingui } from "@lingui/react/macro";
import { formatFileSize } from "@/chat/media/formatFileSize";
import { type CloudAttachment, SPOILER } from "@/stores/drafts/CloudUpload";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { AttachmentActionBar } from "./AttachmentActionBar";
import { AttachmentMediaPreview } from "./AttachmentMediaPreview";
import styles from "./ChannelAttachmentArea.module.css";
import { getExtension, getFileIcon } from "./getFileIcon";

/** The tile of a file attached to the draft. It can be dragged, or moved by keyboard while its name has the focus. */
export function AttachmentPreviewItem({ attachment }: { attachment: CloudAttachment }) {
  const { t } = useLingui();
  const { id, file, filename, flags } = attachment;
  const sortable = useSortable({ id });
  const { transform, transition, isDragging, isSorting } = sortable;
  const isSpoiler = (flags & SPOILER) !== 0;
  const isMedia = /^(image|video)\//.test(file.type);
  const extension = getExtension(filename);
  const Icon = getFileIcon(file);

  return (
    <li
      ref={sortable.setNodeRef}
      {...sortable.listeners}
      className={classes(styles.tile, isDragging && styles.dragged)}
      style={{
        translate: transform ? `${transform.x}px 0` : undefined,
        transition: transition?.replace("transform", "translate"),
      }}
    >
      <div className={styles.preview}>
        {isMedia ? (
          // The key resets the preview, so that the picture is hidden whenever it is marked as a spoiler.
          <AttachmentMediaPreview key={String(isSpoiler)} attachment={attachment} isSpoiler={isSpoiler} />
        ) : (
          <>
            <Icon size={64} weight="fill" role="img" aria-label={filename} />
            {isSpoiler && <span className={styles.tag}>{t`Spoiler`}</span>}
          </>
        )}
      </div>
      <Tooltip text={filename}>
        <div ref={sortable.setActivatorNodeRef} {...sortable.attributes} className={styles.name}>
          {filename}
        </div>
      </Tooltip>
      <div className={styles.details}>
        <bdi>{formatFileSize(file.size)}</bdi>
        {extension.length <= 4 && <span>{extension}</span>}
      </div>
      {!isSorting && <AttachmentActionBar attachment={attachment} />}
    </li>
  );
}
