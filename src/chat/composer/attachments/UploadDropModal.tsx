import { t } from "@lingui/core/macro";
import { ArrowFatUpIcon } from "@phosphor-icons/react/dist/csr/ArrowFatUp";
import { FileIcon } from "@phosphor-icons/react/dist/csr/File";
import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { overlayRoot } from "@/uikit/layers/overlayRoot";
import { classes } from "@/uikit/styles/classes";
import { useSlowmode } from "../useSlowmode";
import styles from "./UploadDropModal.module.css";

interface UploadDropModalProps {
  channel: ChannelRecord;
  isShiftHeld: boolean;
}

/** Shows where the dragged files will go. Ignores pointer events, so that the page below gets the drop. */
export const UploadDropModal = observer(function UploadDropModal({ channel, isShiftHeld }: UploadDropModalProps) {
  const { isSlowmodeActive } = useSlowmode(channel.id);
  const displayName = `${channel.isPrivate() ? "" : "#"}${getChannelDisplayName(channel)}`;
  const hint = isSlowmodeActive
    ? t`You can add comments before uploading. Direct upload is disabled during slowmode.`
    : t`You can add comments before uploading. Hold shift to upload directly.`;
  return createPortal(
    <div className={styles.overlay}>
      <div className={styles.dialog} role="status">
        <span className={styles.icon}>
          <FileIcon size={32} weight="fill" aria-hidden />
        </span>
        <div key={String(isShiftHeld)} className={styles.texts}>
          <h2>{isShiftHeld ? t`Upload directly to ${displayName}` : t`Upload to ${displayName}`}</h2>
          <p>{isShiftHeld ? t`Files will be sent immediately without preview.` : hint}</p>
        </div>
        <div className={classes(styles.banner, isShiftHeld && styles.active)}>
          <ArrowFatUpIcon size={16} weight="fill" aria-hidden />
          {isShiftHeld ? t`Direct upload active` : t`Hold for instant upload`}
        </div>
      </div>
    </div>,
    overlayRoot,
  );
});
