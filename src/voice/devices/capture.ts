import { t } from "@lingui/core/macro";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { ensureDesktopPermission } from "./DesktopPermissions";
import { MediaPermissionStore } from "./MediaPermissionStore";
import { showPermissionDialog } from "./permissionDialogs";

const log = new Logger("MediaCapture");

export type DeviceKind = "microphone" | "camera";

/** A running microphone or camera. `track` is its processed output, with the chosen volume or background. */
export interface Capture {
  readonly track: MediaStreamTrack;
  /** The device's own track. It fires "ended" when the device is unplugged or the permission withdrawn. */
  readonly source: MediaStreamTrack;
  stop(): void;
}

const hasName = (error: unknown, ...names: string[]) => names.includes((error as Error | null)?.name ?? "");
export const isPermissionError = (error: unknown) => hasName(error, "NotAllowedError", "PermissionDeniedError");

/** Opens a device, or the default one if it is gone, and records whether the permission was granted. */
export async function captureDevice(
  kind: DeviceKind,
  deviceId = "default",
  constraints: MediaTrackConstraints = {},
): Promise<MediaStreamTrack> {
  const open = (device?: MediaTrackConstraints) =>
    navigator.mediaDevices.getUserMedia({ [kind === "camera" ? "video" : "audio"]: { ...constraints, ...device } });
  try {
    if ((await ensureDesktopPermission(kind)) === "denied")
      throw new DOMException(`Native ${kind} permission denied`, "NotAllowedError");
    const stream = await (deviceId === "default"
      ? open()
      : open({ deviceId: { exact: deviceId } }).catch((error) => {
          if (hasName(error, "OverconstrainedError", "NotFoundError")) return open();
          throw error;
        }));
    MediaPermissionStore.setState(kind, "granted");
    return stream.getTracks()[0]!;
  } catch (error) {
    if (isPermissionError(error)) MediaPermissionStore.setState(kind, "denied");
    throw error;
  }
}

/** Tells the user why a device didn't open. */
export function reportCaptureFailure(kind: DeviceKind, error: unknown): void {
  log.warn(`Failed to open the ${kind}`, error);
  if (isPermissionError(error)) return void showPermissionDialog(kind, error);
  const isMissing = hasName(error, "NotFoundError");
  if (kind === "camera") ToastStore.error(isMissing ? t`No camera was found.` : t`Failed to enable camera.`);
  else if (isMissing) ToastStore.error(t`No microphone was found.`);
  else ToastStore.error(t`The microphone couldn't be started. Another program may be using it.`);
}

const requests = new Map<DeviceKind, Promise<boolean>>();

/** Asks for the permission by opening a device for a moment. Explains a refusal or failure, and returns false. */
export function requestPermissionFor(kind: DeviceKind): Promise<boolean> {
  const request =
    requests.get(kind) ??
    captureDevice(kind)
      .then(
        (track) => {
          track.stop();
          return true;
        },
        (error) => {
          reportCaptureFailure(kind, error);
          return false;
        },
      )
      .finally(() => requests.delete(kind));
  requests.set(kind, request);
  return request;
}
