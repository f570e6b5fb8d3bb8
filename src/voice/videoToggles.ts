import { openCameraPreview, openScreenShareSettings } from "@/open/voice";
import { MediaEngineFacade } from "./MediaEngineFacade";
import { LocalVoiceStateStore } from "./state/LocalVoiceStateStore";

// What the camera and screen-share buttons do, wherever they stand. Turning on goes through a dialog, turning off doesn't.

export function toggleCamera(): void {
  void (LocalVoiceStateStore.selfVideo ? MediaEngineFacade.setCameraEnabled(false) : openCameraPreview());
}

export function toggleScreenShare(): void {
  if (LocalVoiceStateStore.selfStream) void MediaEngineFacade.setScreenShareEnabled(false);
  else if (navigator.mediaDevices?.getDisplayMedia !== undefined) void openScreenShareSettings();
  // Says that this browser can't, without asking for settings first.
  else void MediaEngineFacade.setScreenShareEnabled(true);
}
