import { openCameraPreview, openScreenShareSettings } from "@/open/voice";
import { MediaEngineFacade } from "./MediaEngineFacade";
import { LocalVoiceStateStore } from "./state/LocalVoiceStateStore";

// What every camera and screen-share button does. Turning on opens a dialog, turning off doesn't. A start in progress
// counts as on, so that a second press cancels it.

const isCameraOn = () => LocalVoiceStateStore.selfVideo || !!MediaEngineFacade.room?.camera.isWanted;
const isScreenOn = () => LocalVoiceStateStore.selfStream || !!MediaEngineFacade.room?.screenShare.isWanted;

/** For the shortcut: skips the settings dialog, as the browser itself asks what to share. */
export const toggleScreenShareWithoutSettings = (): void => void MediaEngineFacade.setScreenShareEnabled(!isScreenOn());

export function toggleCamera(): void {
  void (isCameraOn() ? MediaEngineFacade.setCameraEnabled(false) : openCameraPreview());
}

export function toggleScreenShare(): void {
  if (isScreenOn()) void MediaEngineFacade.setScreenShareEnabled(false);
  else if (navigator.mediaDevices?.getDisplayMedia !== undefined) void openScreenShareSettings();
  // Sharing isn't supported. The call only tells the user so, which needs no settings.
  else void MediaEngineFacade.setScreenShareEnabled(true);
}
