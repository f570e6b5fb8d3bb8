import { type Capture, captureDevice } from "../devices/capture";
import { VoiceSettingsStore } from "../settings/VoiceSettingsStore";

const HEIGHTS = { low: 360, medium: 720, high: 1080 };

/** Thrown if the camera works, but its background effect fails. */
export class BackgroundError extends Error {}

export function getCameraOptions() {
  const { videoDeviceId, backgroundImageId } = VoiceSettingsStore;
  const { cameraResolution, videoFrameRate } = VoiceSettingsStore.quality;
  return { videoDeviceId, cameraResolution, videoFrameRate, backgroundImageId };
}

/**
 * Opens the camera with the chosen background, for the preview and the call. The track never has a frame without it.
 * `cancelled` also releases the device while the background is loading, which may take seconds.
 */
export async function openCamera(
  options: ReturnType<typeof getCameraOptions>,
  cancelled: AbortSignal,
): Promise<Capture> {
  const { videoDeviceId, cameraResolution, videoFrameRate: frameRate, backgroundImageId } = options;
  const height = HEIGHTS[cameraResolution];
  const size = { width: (height * 16) / 9, height, aspectRatio: 16 / 9 };
  const source = await captureDevice("camera", videoDeviceId, { ...size, frameRate });
  const stop = () => source.stop();
  if (cancelled.aborted) stop();
  cancelled.throwIfAborted();
  if (backgroundImageId === "none") return { track: source, source, stop };
  cancelled.addEventListener("abort", stop);
  try {
    const { applyBackground } = await import("./applyBackground");
    cancelled.throwIfAborted();
    const capture = await applyBackground(source, backgroundImageId, frameRate, cancelled);
    if (cancelled.aborted) capture.stop();
    cancelled.throwIfAborted();
    return capture;
  } catch (cause) {
    stop();
    throw new BackgroundError("The background effect failed", { cause });
  }
}
