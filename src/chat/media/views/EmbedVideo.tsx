import { t } from "@lingui/core/macro";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Spinner } from "@/uikit/indicators/Spinner";
import { onDemand } from "@/uikit/util/onDemand";
import { MediaImage } from "../MediaImage";
import type { MediaItem } from "../MediaItem";
import { getScaledUrl, type Size } from "../mediaSize";
import styles from "./MediaView.module.css";

const VideoPlayer = onDemand(() => import("../player/VideoPlayer"), {
  fallback: (
    <span className={styles.open}>
      <span className={styles.circle}>
        <Spinner />
      </span>
    </span>
  ),
});

interface EmbedVideoProps {
  item: MediaItem;
  size: Size;
  isTile: boolean;
  onOpen: () => void;
}

/** A video's poster. A click starts the player in its place, or opens the viewer from a tile and on phones. */
export const EmbedVideo = observer(function EmbedVideo({ item, size, isTile, onOpen }: EmbedVideoProps) {
  const [isStarted, setIsStarted] = useState(false);
  const { title } = item;
  const poster = (
    <MediaImage
      src={getScaledUrl(item.src, size)}
      alt={title ? t`Thumbnail for ${title}` : t`Video thumbnail`}
      placeholder={item.placeholder}
    />
  );
  if (isStarted) {
    return (
      <>
        {poster}
        <VideoPlayer src={buildMediaUrl(item.src)} duration={item.duration} />
      </>
    );
  }
  return (
    <button
      type="button"
      className={styles.open}
      aria-label={isTile ? t`Open video in full view` : t`Play video`}
      onClick={isTile || MobileLayoutStore.enabled ? onOpen : () => setIsStarted(true)}
    >
      {poster}
      <span className={styles.circle}>
        <PlayIcon size={28} weight="fill" />
      </span>
    </button>
  );
});
