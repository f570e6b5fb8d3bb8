import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { MediaButton } from "@/chat/media/actions/MediaButton";
import { ExpiryFootnote } from "@/chat/media/ExpiryFootnote";
import media from "@/chat/media/views/MediaView.module.css";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { serverNow } from "@/core/util/serverClock";
import { classes } from "@/uikit/styles/classes";
import styles from "./MediaButtonsPreview.module.css";

const TWELVE_DAYS = 12 * 86_400_000;

/** A picture with the buttons and badges that are switched on. */
export const MediaButtonsPreview = observer(function MediaButtonsPreview() {
  const [expiresAt] = useState(() => new Date(serverNow() + TWELVE_DAYS).toISOString());
  const buttons = [
    ["showMediaDeleteButton", TrashIcon],
    ["showMediaDownloadButton", DownloadSimpleIcon],
    ["showMediaFavoriteButton", StarIcon],
  ] as const;
  return (
    <div inert className={styles.preview}>
      <div className={styles.row}>
        <div className={classes(media.frame, styles.tile)}>
          <ImageIcon size={48} />
          {AccessibilityStore.showGifIndicator && <span className={media.gif}>GIF</span>}
          <div className={media.buttons}>
            {buttons.map(
              ([setting, Icon]) =>
                AccessibilityStore[setting] && (
                  <MediaButton key={setting} name="">
                    <Icon size={18} weight="bold" />
                  </MediaButton>
                ),
            )}
          </div>
        </div>
        {AccessibilityStore.showSuppressEmbedsButton && <XIcon size={16} weight="bold" />}
      </div>
      <ExpiryFootnote items={[{ expiresAt }]} />
    </div>
  );
});
