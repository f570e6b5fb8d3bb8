import { t } from "@lingui/core/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { MagnifyingGlassMinusIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlassMinus";
import { MagnifyingGlassPlusIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlassPlus";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { isWebUrl } from "@/core/util/parseUrl";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { followLink } from "@/open/links";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { FavoriteButton } from "../actions/FavoriteButton";
import { MediaButton } from "../actions/MediaButton";
import { downloadMedia } from "../actions/mediaActions";
import type { MediaItem } from "../MediaItem";
import styles from "./MediaViewerModal.module.css";

interface MediaModalToolbarProps {
  item: MediaItem;
  message?: MessageRecord;
  isPicture: boolean;
  isZoomed: boolean;
  onZoom: (isZoomed: boolean) => void;
  /** Opens the menu of the media. */
  onMenu?: (event: OpeningEvent) => void;
}

export const MediaModalToolbar = observer(function MediaModalToolbar(props: MediaModalToolbarProps) {
  const { item, message, isPicture, isZoomed, onZoom, onMenu } = props;
  const close = useCloseModal();
  const isPhone = MobileLayoutStore.enabled;
  const hasWebUrl = isWebUrl(item.originalSrc);
  return (
    <div role="toolbar" aria-label={t`Media controls`} className={styles.toolbar}>
      <div className={styles.actions}>
        {isPicture && !isPhone && (
          <MediaButton name={isZoomed ? t`Zoom Out` : t`Zoom In`} onClick={() => onZoom(!isZoomed)}>
            {isZoomed ? <MagnifyingGlassMinusIcon size={18} /> : <MagnifyingGlassPlusIcon size={18} />}
          </MediaButton>
        )}
        {isPicture && message && <FavoriteButton item={item} message={message} />}
        {hasWebUrl && item.type !== "gifv" && (
          <MediaButton name={t`Save media`} onClick={() => downloadMedia(item)}>
            <DownloadSimpleIcon size={18} />
          </MediaButton>
        )}
        {isPhone && onMenu ? (
          // Phones have no right-click, and a long press on the picture is used for panning.
          <MediaButton name={t`More`} onClick={onMenu}>
            <DotsThreeIcon size={18} weight="bold" />
          </MediaButton>
        ) : (
          hasWebUrl && (
            <MediaButton name={t`Open in browser`} onClick={() => followLink(item.originalSrc)}>
              <ArrowSquareOutIcon size={18} />
            </MediaButton>
          )
        )}
      </div>
      <MediaButton name={t`Close modal`} onClick={close}>
        <XIcon size={18} weight="bold" />
      </MediaButton>
    </div>
  );
});
