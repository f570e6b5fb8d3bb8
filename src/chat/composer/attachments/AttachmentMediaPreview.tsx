import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { openMediaViewer } from "@/open/media";
import type { CloudAttachment } from "@/stores/drafts/CloudUpload";
import { modal } from "@/uikit/modals/opener";
import { classes } from "@/uikit/styles/classes";
import styles from "./ChannelAttachmentArea.module.css";

const openAttachmentVideo = modal(() => import("./AttachmentVideoModal"));

interface AttachmentMediaPreviewProps {
  attachment: CloudAttachment;
  isSpoiler: boolean;
}

/** The preview of an image or video in the draft. A press opens it. The first press on a spoiler only reveals it. */
export function AttachmentMediaPreview({ attachment, isSpoiler }: AttachmentMediaPreviewProps) {
  const { t } = useLingui();
  const { file, filename, previewURL, thumbnailURL } = attachment;
  const [isHidden, setIsHidden] = useState(isSpoiler);
  const [hasFailed, setHasFailed] = useState(false);
  if (!previewURL) return null;

  const size = { naturalWidth: attachment.width ?? 0, naturalHeight: attachment.height ?? 0 };
  const item = { type: "image", src: previewURL, originalSrc: previewURL, filename, ...size } as const;

  function handleClick() {
    if (isHidden) setIsHidden(false);
    else if (file.type.startsWith("video/")) void openAttachmentVideo({ attachment });
    else void openMediaViewer([item], 0);
  }

  return (
    <button
      type="button"
      className={classes(styles.media, isHidden && styles.hidden)}
      aria-label={filename}
      onClick={handleClick}
    >
      {!hasFailed && (
        <img src={thumbnailURL ?? previewURL} alt="" draggable={false} onError={() => setHasFailed(true)} />
      )}
      {isSpoiler && <span className={isHidden ? styles.warning : styles.tag}>{t`Spoiler`}</span>}
    </button>
  );
}
