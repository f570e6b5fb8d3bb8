import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { showNoticeUntil } from "@/uikit/toasts/showNoticeUntil";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";
import type { Camera } from "./Camera";
import type { ScreenShare } from "./ScreenShare";

const canStream = () => LocalVoiceStateStore.canStream;

/** Stops the camera or screen share when the user loses the permission, and tells them so. */
export const stopWithoutPermission = (video: Camera | ScreenShare, signal: AbortSignal) =>
  reaction(
    canStream,
    (isAllowed) => {
      if (isAllowed) return;
      if (video.isWanted) showNoticeUntil(canStream, t`You don't have permission to use video in this channel.`);
      void video.setEnabled(false);
    },
    { signal },
  );
