import { autorun } from "mobx";
import { useEffect, useRef } from "react";
import { buildMediaUrl } from "@/core/api/mediaUrls";
import { WindowStore } from "@/core/window/WindowStore";
import styles from "./Masonry.module.css";

const MAX_SPARES = 16;
const spares: HTMLVideoElement[] = [];

function takeVideo(): HTMLVideoElement {
  const settings = { loop: true, muted: true, playsInline: true, preload: "auto", disablePictureInPicture: true };
  return spares.pop() ?? Object.assign(document.createElement("video"), settings, { disableRemotePlayback: true });
}

/**
 * Removes a video and keeps its element for reuse. Dropping the source frees the decoder: browsers allow only a few.
 */
function releaseVideo(video: HTMLVideoElement): void {
  video.remove();
  video.removeAttribute("src");
  video.load();
  if (spares.length < MAX_SPARES) spares.push(video);
}

/** A muted, looping video that plays while the user looks at the window. Scrolling reuses the video elements. */
export function PooledVideo({ src }: { src: string }) {
  const container = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    const video = takeVideo();
    video.src = buildMediaUrl(src);
    container.current!.append(video);
    const stop = autorun(() => {
      // `play` fails if the tile is removed first, or if the browser saves power. The first frame is enough then.
      if (WindowStore.isWatched) video.play().catch(() => {});
      else video.pause();
    });
    return () => {
      stop();
      releaseVideo(video);
    };
  }, [src]);
  return <span ref={container} className={styles.media} />;
}
