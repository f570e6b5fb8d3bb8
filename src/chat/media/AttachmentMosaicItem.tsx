import { useLingui } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import styles from "./AttachmentMosaicItem.module.css";
import { isGifAttachment, isSpoilerAttachment, isVideoAttachment, type SizedAttachment } from "./attachments";
import { MediaImage } from "./MediaImage";
import { getScaledUrl, type Size } from "./mediaSize";
import { SpoilerOverlay } from "./SpoilerOverlay";

interface AttachmentMosaicItemProps {
  attachment: SizedAttachment;
  message: MessageRecord;
  /** The room it has. Without a height, what its own shape makes of the width. */
  size: Size;
  /** It stands alone, and is shown whole. */
  isWhole?: boolean;
}

/** One picture or video of a message. */
export const AttachmentMosaicItem = observer(function AttachmentMosaicItem(props: AttachmentMosaicItemProps) {
  const { attachment, message } = props;
  const isSpoiler = isSpoilerAttachment(attachment);
  const { hidden, reveal } = useSpoilerReveal(isSpoiler, message.channelId);
  if (!isSpoiler) return <MediaTile {...props} />;
  return (
    <SpoilerOverlay hidden={hidden} onReveal={reveal} className={styles.spoiler}>
      <MediaTile {...props} />
    </SpoilerOverlay>
  );
});

const MediaTile = observer(function MediaTile({ attachment, size, isWhole = false }: AttachmentMosaicItemProps) {
  const { t } = useLingui();
  const source = attachment.proxy_url || attachment.url;
  const { title, description, filename, placeholder } = attachment;
  if (isVideoAttachment(attachment))
    return (
      // biome-ignore lint/a11y/useMediaCaption: people upload what they have
      <video
        src={source}
        poster={getScaledUrl(source, fillRoom(attachment, size))}
        controls={isWhole}
        preload="none"
        playsInline
        aria-label={title ?? filename}
        className={styles.media}
      />
    );

  const isGif = isGifAttachment(attachment);
  const picture = (
    <MediaImage
      src={getScaledUrl(source, fillRoom(attachment, size), isGif && UserSettingsStore.getGifAutoPlay())}
      alt={description ?? title ?? filename}
      placeholder={placeholder}
      className={styles.media}
    />
  );
  return (
    <a
      href={attachment.url}
      target="_blank"
      rel="noopener noreferrer"
      aria-label={isGif ? t`Open animated GIF in full view` : t`Open image in full view`}
      className={styles.tile}
    >
      {picture}
      {isGif && <span className={styles.gif}>GIF</span>}
    </a>
  );
});

/** A tile is cut from a picture that is as large as it takes to fill the tile, and no larger than it is. */
function fillRoom({ width, height }: Size, room: Size): Size {
  const scale = Math.min(1, Math.max(room.width / width, room.height / height));
  return { width: width * scale, height: height * scale };
}
