import { useLingui } from "@lingui/react/macro";
import { autorun } from "mobx";
import { useEffect, useRef, useState } from "react";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { WindowStore } from "@/core/window/WindowStore";
import { isMediaViewerOpen } from "@/open/media";
import { MediaImage } from "../MediaImage";
import type { MediaItem } from "../MediaItem";
import styles from "./MediaView.module.css";

interface EmbedGifvProps {
  item: MediaItem;
  isHovered: boolean;
  onOpen: () => void;
}

/** A looping video that stands for a GIF. It is fetched and played only while the user can see it. */
export function EmbedGifv({ item, isHovered, onOpen }: EmbedGifvProps) {
  const { t } = useLingui();
  const button = useRef<HTMLButtonElement>(null);
  const [isInView, setIsInView] = useState(false);
  const [video, setVideo] = useState<HTMLVideoElement | null>(null);

  useEffect(() => {
    const watcher = new IntersectionObserver((entries) => setIsInView(entries.at(-1)!.isIntersecting));
    watcher.observe(button.current!);
    return () => watcher.disconnect();
  }, []);

  useEffect(() => {
    if (!video) return;
    return autorun(() => {
      const isWanted = UserSettingsStore.getGifAutoPlay() || isHovered;
      // If the browser refuses to play, the still frame stays.
      if (isWanted && WindowStore.isWatched && !isMediaViewerOpen()) video.play().catch(() => {});
      else video.pause();
      if (!isWanted) video.currentTime = 0;
    });
  }, [video, isHovered]);

  return (
    <button
      ref={button}
      type="button"
      className={styles.zoom}
      aria-label={t`Open Animated GIF Video in full view`}
      onClick={onOpen}
    >
      <MediaImage src={buildMediaUrl(item.src, { format: "webp" })} alt="" placeholder={item.placeholder} />
      {isInView && (
        <video
          ref={setVideo}
          src={buildMediaUrl(item.src)}
          preload="none"
          loop
          muted
          playsInline
          tabIndex={-1}
          aria-label={t`Animated GIF video`}
          className={styles.fill}
        />
      )}
    </button>
  );
}
