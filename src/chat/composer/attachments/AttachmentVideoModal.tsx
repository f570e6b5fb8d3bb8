import { useLingui } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { VideoPlayer } from "@/chat/media/player/VideoPlayer";
import type { CloudAttachment } from "@/stores/drafts/CloudUpload";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import styles from "./ChannelAttachmentArea.module.css";

/** Plays a video before it is sent. Needs its own object URL: the preview's is revoked with the attachment. */
export function AttachmentVideoModal({ attachment: { file, width, height } }: { attachment: CloudAttachment }) {
  const { t } = useLingui();
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const created = URL.createObjectURL(file);
    setUrl(created);
    return () => URL.revokeObjectURL(created);
  }, [file]);

  return (
    <ModalRoot size="large" centered>
      <ModalScreenReaderLabel text={t`Video`} />
      <div className={styles.video} style={{ aspectRatio: width && height ? width / height : 16 / 9 }}>
        {url && <VideoPlayer key={url} src={url} />}
      </div>
    </ModalRoot>
  );
}
