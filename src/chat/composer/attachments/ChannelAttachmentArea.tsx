import type { DragEndEvent } from "@dnd-kit/core";
import { arrayMove, horizontalListSortingStrategy, SortableContext } from "@dnd-kit/sortable";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { CloudUpload } from "@/stores/drafts/CloudUpload";
import { DragDropProvider } from "@/uikit/layout/DragDropProvider";
import { AttachmentPreviewItem } from "./AttachmentPreviewItem";
import styles from "./ChannelAttachmentArea.module.css";

/** The files that are attached to the draft, in the order in which they will be sent. */
export const ChannelAttachmentArea = observer(function ChannelAttachmentArea({ channelId }: { channelId: Id }) {
  const attachments = CloudUpload.getTextareaAttachments(channelId);

  function handleDragEnd({ active, over }: DragEndEvent) {
    const [from, to] = [active, over].map((tile) => attachments.findIndex(({ id }) => id === tile?.id)) as [
      number,
      number,
    ];
    if (from >= 0 && to >= 0 && from !== to)
      CloudUpload.reorderAttachments(channelId, arrayMove([...attachments], from, to));
  }

  return (
    <DragDropProvider onDragEnd={handleDragEnd}>
      <SortableContext items={attachments.map(({ id }) => id)} strategy={horizontalListSortingStrategy}>
        <ul className={styles.area} aria-label={t`Attachments`}>
          {attachments.map((attachment) => (
            <AttachmentPreviewItem key={attachment.id} attachment={attachment} />
          ))}
        </ul>
      </SortableContext>
    </DragDropProvider>
  );
});
