import { observer } from "mobx-react-lite";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Attachment } from "@/core/wire/messages";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { AttachmentFile } from "./AttachmentFile";
import { AttachmentMosaic } from "./AttachmentMosaic";
import { isExpired, isMosaicMedia, isSpoilerAttachment } from "./attachments";
import styles from "./MessageAttachments.module.css";
import { SpoilerOverlay } from "./SpoilerOverlay";

interface MessageAttachmentsProps {
  attachments: readonly Attachment[];
  message: MessageRecord;
}

/** The files of a message: pictures and videos as a mosaic, then the others one by one. */
export const MessageAttachments = observer(function MessageAttachments(props: MessageAttachmentsProps) {
  const { attachments, message } = props;
  const media = UserSettingsStore.inlineAttachmentMedia
    ? attachments.filter(isMosaicMedia).filter((attachment) => !isExpired(attachment))
    : [];
  return (
    <>
      {media.length > 0 && <AttachmentMosaic attachments={media} message={message} />}
      {attachments.map(
        (attachment) =>
          !(media as readonly Attachment[]).includes(attachment) && (
            <SingleAttachment key={attachment.id} attachment={attachment} message={message} />
          ),
      )}
    </>
  );
});

const SingleAttachment = observer(function SingleAttachment({
  attachment,
  message,
}: {
  attachment: Attachment;
  message: MessageRecord;
}) {
  const isSpoiler = isSpoilerAttachment(attachment);
  const { hidden, reveal } = useSpoilerReveal(isSpoiler, message.channelId);
  const isAudio = attachment.content_type.startsWith("audio/") && !isExpired(attachment);
  const view = isAudio ? (
    // biome-ignore lint/a11y/useMediaCaption: people upload what they have
    <audio
      src={attachment.proxy_url || attachment.url}
      controls
      preload="none"
      aria-label={attachment.title ?? attachment.filename}
      className={styles.audio}
    />
  ) : (
    <AttachmentFile attachment={attachment} />
  );
  return isSpoiler ? (
    <SpoilerOverlay hidden={hidden} onReveal={reveal}>
      {view}
    </SpoilerOverlay>
  ) : (
    view
  );
});
