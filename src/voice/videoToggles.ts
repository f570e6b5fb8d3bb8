import { MediaEngineFacade } from "./MediaEngineFacade";
import { LocalVoiceStateStore } from "./state/LocalVoiceStateStore";

// What the camera and screen-share buttons do, wherever they stand.

export const toggleCamera = (): void => void MediaEngineFacade.setCameraEnabled(!LocalVoiceStateStore.selfVideo);

export const toggleScreenShare = (): void =>
  void MediaEngineFacade.setScreenShareEnabled(!LocalVoiceStateStore.selfStream);
