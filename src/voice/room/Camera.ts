import { t } from "@lingui/core/macro";
import { LocalVideoTrack, type Room, Track } from "livekit-client";
import { reaction } from "mobx";
import { isEqual } from "@/core/util/isEqual";
import { Logger } from "@/core/util/Logger";
import { WindowStore } from "@/core/window/WindowStore";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { BackgroundError, getCameraOptions, openCamera } from "../camera/openCamera";
import { type Capture, reportCaptureFailure } from "../devices/capture";
import { updateVoiceSettings } from "../settings/VoiceSettingsStore";
import { playSound } from "../sounds/SoundStore";
import { LocalVoiceStateStore } from "../state/LocalVoiceStateStore";
import { createQueue, safeUnpublishTrack } from "./publishing";
import { stopWithoutPermission } from "./stopWithoutPermission";

const log = new Logger("Camera");

/** The room's camera track. While on, it follows the voice settings. */
export class Camera {
  /** Whether the user wants the camera on. True from the press, before there is a picture. */
  isWanted = false;
  private capture: Capture | null = null;
  private opening: AbortController | null = null;
  private options: object | null = null;
  private track: LocalVideoTrack | null = null;
  private readonly enqueue = createQueue();

  constructor(
    private readonly room: Room,
    private readonly closed: AbortSignal,
  ) {
    reaction(getCameraOptions, () => void this.update(), { equals: isEqual, signal: closed });
    stopWithoutPermission(this, closed);
    // While a phone shows another app, LiveKit disables camera tracks. Afterwards it enables only those that it opened.
    reaction(
      () => WindowStore.visible,
      (isVisible) => {
        if (isVisible && this.capture) this.capture.track.enabled = true;
      },
      { signal: closed },
    );
    closed.addEventListener("abort", () => {
      this.isWanted = false;
      this.stopCapture();
    });
  }

  /** Turns the camera on or off. Returns whether that succeeded. */
  async setEnabled(isEnabled: boolean): Promise<boolean> {
    if (this.closed.aborted) return false;
    if (isEnabled && !LocalVoiceStateStore.canStream) {
      ToastStore.error(t`You don't have permission to use video in this channel.`);
      return false;
    }
    this.isWanted = isEnabled;
    if (!isEnabled) this.stopCapture();
    await this.update();
    return LocalVoiceStateStore.selfVideo === isEnabled;
  }

  private update(): Promise<void> {
    return this.enqueue(async () => {
      try {
        if (this.isWanted) await this.publish();
      } catch (error) {
        if (this.isWanted) this.report(error);
        this.isWanted = false;
      }
      const { isWanted, track } = this;
      const isOn = isWanted && !!track;
      if (!this.closed.aborted && LocalVoiceStateStore.selfVideo !== isOn) {
        LocalVoiceStateStore.updateSelfVideo(isOn);
        playSound(isOn ? "camera-on" : "camera-off");
      }
      if (isWanted) return;
      this.stopCapture();
      this.track = null;
      if (track) await safeUnpublishTrack(this.room, track);
    });
  }

  private async publish(): Promise<void> {
    const options = getCameraOptions();
    if (this.capture && isEqual(options, this.options)) return;
    // The old capture stops first: phones open only one camera at a time, and a newly chosen background must hide the
    // user's surroundings at once.
    this.stopCapture();
    this.opening = new AbortController();
    const { signal } = this.opening;
    const capture = await openCamera(options, signal).catch((error) => {
      if (!signal.aborted) throw error;
    });
    // The user has turned the camera off meanwhile. If they have turned it on again, that update is next in the queue.
    if (!capture || signal.aborted) return capture?.stop();
    this.capture = capture;
    this.options = options;
    capture.source.addEventListener("ended", () => {
      ToastStore.error(t`Your camera has stopped.`);
      void this.setEnabled(false);
    });
    if (this.track) return void (await this.track.replaceTrack(capture.track));
    this.track = new LocalVideoTrack(capture.track);
    await this.room.localParticipant.publishTrack(this.track, { source: Track.Source.Camera });
  }

  private stopCapture(): void {
    this.opening?.abort();
    this.capture?.stop();
    this.capture = null;
  }

  private report(error: unknown): void {
    if (!(error instanceof BackgroundError)) return void reportCaptureFailure("camera", error);
    log.warn("Background processing failed", error.cause);
    void openConfirm({
      title: t`Background Unavailable`,
      description: t`Your background can't be applied on this device. Turn on the camera without it? Others will see your surroundings.`,
      primaryText: t`Turn On Camera`,
      primaryVariant: "primary",
      onPrimary: () => {
        updateVoiceSettings({ backgroundImageId: "none" });
        void this.setEnabled(true);
      },
    });
  }
}
