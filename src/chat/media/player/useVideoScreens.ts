import { type RefObject, useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";

const log = new Logger("MediaPlayer");

/** iPhones have no full screen but the video element's own. */
type Video = HTMLVideoElement & { webkitEnterFullscreen?: () => void };

/** Full screen and picture-in-picture for the video inside the container. The state follows the browser's events. */
export function useVideoScreens(container: RefObject<HTMLElement | null>) {
  const [isFullscreen, setIsFullscreen] = useState(false);
  const [isPiP, setIsPiP] = useState(false);
  const getVideo = () => container.current?.querySelector<Video>("video");

  useEffect(() => {
    const element = container.current!;
    const events = ["fullscreenchange", "enterpictureinpicture", "leavepictureinpicture"];
    function update() {
      setIsFullscreen(document.fullscreenElement === element);
      setIsPiP(element.contains(document.pictureInPictureElement ?? null));
    }
    for (const name of events) element.addEventListener(name, update, true);
    return () => {
      for (const name of events) element.removeEventListener(name, update, true);
    };
  }, [container]);

  async function toggleFullscreen() {
    try {
      if (isFullscreen) await document.exitFullscreen();
      else if (document.fullscreenEnabled) await container.current?.requestFullscreen();
      else getVideo()?.webkitEnterFullscreen?.();
    } catch (error) {
      log.error(isFullscreen ? "Failed to exit fullscreen:" : "Failed to enter fullscreen:", error);
    }
  }

  async function togglePiP() {
    try {
      await (isPiP ? document.exitPictureInPicture() : getVideo()?.requestPictureInPicture());
    } catch (error) {
      log.error(isPiP ? "Failed to exit PiP:" : "Failed to enter PiP:", error);
    }
  }

  return {
    isFullscreen,
    supportsFullscreen: document.fullscreenEnabled || "webkitEnterFullscreen" in HTMLVideoElement.prototype,
    toggleFullscreen,
    isPiP,
    supportsPiP: document.pictureInPictureEnabled,
    togglePiP,
  };
}
