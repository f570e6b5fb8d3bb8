import { type RefObject, useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { WindowStore } from "@/core/window/WindowStore";

const log = new Logger("MediaPlayer");

/** On iPhones, only a video element itself can be shown in full screen. */
type Video = HTMLVideoElement & { webkitEnterFullscreen?: () => void };

/** Full screen and picture-in-picture for the video in the container. The component must be an `observer`. */
export function useVideoDisplayModes(container: RefObject<HTMLElement | null>) {
  const [isPiP, setIsPiP] = useState(false);
  const getVideo = () => container.current?.querySelector<Video>("video");

  useEffect(() => {
    const element = container.current!;
    const events = ["enterpictureinpicture", "leavepictureinpicture"];
    const update = () => setIsPiP(element.contains(document.pictureInPictureElement ?? null));
    for (const name of events) element.addEventListener(name, update, true);
    return () => {
      for (const name of events) element.removeEventListener(name, update, true);
      // Otherwise the picture-in-picture window would stay open with a frozen picture.
      if (element.contains(document.pictureInPictureElement ?? null)) void document.exitPictureInPicture();
    };
  }, [container]);

  function toggleFullscreen() {
    if (document.fullscreenEnabled) return WindowStore.toggleFullscreen(container.current!);
    try {
      getVideo()?.webkitEnterFullscreen?.();
    } catch (error) {
      log.error("Failed to enter fullscreen:", error);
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
    isFullscreen: WindowStore.isFullscreen(container.current),
    supportsFullscreen: document.fullscreenEnabled || "webkitEnterFullscreen" in HTMLVideoElement.prototype,
    toggleFullscreen,
    isPiP,
    supportsPiP: document.pictureInPictureEnabled,
    togglePiP,
  };
}
