import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { WindowStore } from "@/core/window/WindowStore";
import { MediaImage } from "../MediaImage";
import type { MediaItem } from "../MediaItem";
import { getScaledUrl, type Size } from "../mediaSize";
import styles from "./MediaView.module.css";

interface EmbedImageProps {
  item: MediaItem;
  size: Size;
  isHovered: boolean;
  onOpen: () => void;
}

/** A picture or GIF. Without autoplay, only a GIF's first frame is loaded until the pointer is over it. */
export const EmbedImage = observer(function EmbedImage({ item, size, isHovered, onOpen }: EmbedImageProps) {
  const isGif = item.type === "gif";
  const isMoving = isGif && (UserSettingsStore.getGifAutoPlay() || (isHovered && WindowStore.isWatched));
  return (
    <button
      type="button"
      className={styles.zoom}
      aria-label={isGif ? t`Open animated GIF in full view` : t`Open image in full view`}
      aria-description={item.alt}
      onClick={onOpen}
    >
      <MediaImage
        src={getScaledUrl(item.src, size, isMoving)}
        alt={item.alt ?? item.filename ?? (isGif ? t`Animated GIF` : t`Image`)}
        placeholder={item.placeholder}
      />
    </button>
  );
});
