import { openCameraPreview, openScreenShareSettings } from "@/open/voice";
import { MediaEngineFacade } from "./MediaEngineFacade";
import { LocalVoiceStateStore } from "./state/LocalVoiceStateStore";

// What the camera and screen-share buttons do, wherever they stand. Turning on goes through a dialog, turning off doesn't.
// A start that is still under way counts as on: who presses again must not be seen.

const isCameraOn = () => LocalVoiceStateStore.selfVideo || !!MediaEngineFacade.room?.camera.isWanted;
const isScreenOn = () => LocalVoiceStateStore.selfStream || !!MediaEngineFacade.room?.screenShare.isWanted;

/** The shortcut asks for no settings first: the browser itself asks what to share. */
export const switchScreenShare = (): void => void MediaEngineFacade.setScreenShareEnabled(!isScreenOn());

export function toggleCamera(): void {
  void (isCameraOn() ? MediaEngineFacade.setCameraEnabled(false) : openCameraPreview());
}

export function toggleScreenShare(): void {
  if (isScreenOn()) void MediaEngineFacade.setScreenShareEnabled(false);
  else if (navigator.mediaDevices?.getDisplayMedia !== undefined) void openScreenShareSettings();
  // Says that this browser can't, without asking for settings first.
  else void MediaEngineFacade.setScreenShareEnabled(true);
}
