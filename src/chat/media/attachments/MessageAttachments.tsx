/*
 * Lays out the attachments of a message. `partitionMessageAttachments` sorts them into tiles,
 * which share one mosaic and one footnote, and cards, which each have their own spoiler cover and
 * footnote.
 */
import { observer } from "mobx-react-lite";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Attachment } from "@/core/wire/messages";
import { ExpiryFootnote } from "../ExpiryFootnote";
import type { MediaProps } from "../MediaItem";
import { SpoilerOverlay } from "../SpoilerOverlay";
import { MediaCard } from "../views/MediaCard";
import { AttachmentMosaic } from "./AttachmentMosaic";
import { partitionMessageAttachments } from "./attachments";
import styles from "./MessageAttachments.module.css";

interface MessageAttachmentsProps extends Omit<MediaProps, "item"> {
  attachments: readonly Attachment[];
}

/** The files of a message: pictures and videos as a mosaic, then the others one by one. */
export const MessageAttachments = observer(function MessageAttachments({
  attachments,
  ...props
}: MessageAttachmentsProps) {
  // With `inlineAttachmentMedia` off, pictures and videos become files, so `tiles` is empty and
  // the mosaic isn't drawn. Each group keeps the order of the message, but a file that was sent
  // before a picture still stands below it.
  const { tiles, cards } = partitionMessageAttachments(attachments, UserSettingsStore.inlineAttachmentMedia);
  return (
    <>
      {tiles.length > 0 && (
        <div className={styles.attachment}>
          <AttachmentMosaic items={tiles} {...props} />
          {tiles.some(({ expiresAt }) => expiresAt) && <ExpiryFootnote items={tiles} />}
        </div>
      )}
      {cards.map((item) => (
        <AttachmentCard key={item.attachmentId} item={item} {...props} />
      ))}
    </>
  );
});

/**
 * This is a component of its own because `useSpoilerReveal` is a hook: called inside the `map`
 * above, it would run a different number of times whenever the number of cards changed.
 */
const AttachmentCard = observer(function AttachmentCard(props: MediaProps) {
  const { item, message } = props;
  const { hidden, reveal } = useSpoilerReveal(Boolean(item.isSpoiler), message.channelId);
  const card = <MediaCard {...props} />;
  return (
    <div className={styles.attachment}>
      {item.isSpoiler ? (
        <SpoilerOverlay hidden={hidden} onReveal={reveal}>
          {card}
        </SpoilerOverlay>
      ) : (
        card
      )}
      <ExpiryFootnote items={[item]} />
    </div>
  );
});
