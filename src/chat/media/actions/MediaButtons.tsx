/*
 * Puts together the row of small buttons for one media item. The delete and favourite buttons can
 * still draw nothing by their own checks, so the conditions here only narrow them further.
 */
import { t } from "@lingui/core/macro";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import type { MediaProps } from "../MediaItem";
import { DeleteAttachmentButton } from "./DeleteAttachmentButton";
import { FavoriteButton } from "./FavoriteButton";
import { MediaButton } from "./MediaButton";
import { downloadMedia } from "./mediaActions";

/** The delete, download and favourite buttons that the settings and the user's permissions allow. */
export const MediaButtons = observer(function MediaButtons({
  isFavoriteOnly,
  ...props
}: MediaProps & { isFavoriteOnly?: boolean }) {
  const { item } = props;
  // A `gifv` gets no download button, though the menu still offers to save it. Audio keeps its
  // star even when the setting for favourite buttons is off.
  return (
    <>
      {!isFavoriteOnly && <DeleteAttachmentButton {...props} />}
      {!isFavoriteOnly && item.type !== "gifv" && AccessibilityStore.showMediaDownloadButton && (
        <MediaButton name={t`Download`} aria-label={t`Download media`} onClick={() => downloadMedia(item)}>
          <DownloadSimpleIcon size={18} />
        </MediaButton>
      )}
      {(item.type === "audio" || AccessibilityStore.showMediaFavoriteButton) && <FavoriteButton {...props} />}
    </>
  );
});
