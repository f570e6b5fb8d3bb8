import { action, observableRef, reaction } from "mobx";
import { isEqual } from "@/core/util/isEqual";
import type { Capture } from "../devices/capture";
import { BackgroundError, getCameraOptions, openCamera } from "./openCamera";

export type CameraPreviewState =
  | { status: "initializing" | "fixing" }
  | { status: "error"; error: unknown }
  | {
      status: "ready";
      /** For a video element's `srcObject`. */
      stream: MediaStream;
      width: number;
      height: number;
      /** The chosen background can't be applied, so the stream shows the user's surroundings. */
      hasBackgroundFailed: boolean;
    };

const ASPECT_FIX_DELAY_MS = 800;

export const isWidescreen = (ratio: number): boolean => Math.abs(ratio - 16 / 9) < 0.1;

/** The camera as the others would see it, never published. It follows the voice settings until it is stopped. */
export class CameraPreview {
  @observableRef accessor state: CameraPreviewState = { status: "initializing" };
  private capture: Capture | undefined;
  private running = new AbortController();

  /** Starts the preview. Returns a function that stops it, for use in an effect. */
  start(): () => void {
    const stopFollowing = reaction(getCameraOptions, (options) => void this.restart(options), {
      equals: isEqual,
      fireImmediately: true,
    });
    return () => {
      stopFollowing();
      this.release();
    };
  }

  private async restart(
    options: ReturnType<typeof getCameraOptions>,
    { hasBackgroundFailed = false, isAspectFix = false } = {},
  ): Promise<void> {
    this.release();
    const { signal } = this.running;
    this.setState({ status: isAspectFix ? "fixing" : "initializing" });
    try {
      const capture = await openCamera(options, signal);
      if (signal.aborted) return capture.stop();
      this.capture = capture;
      capture.source.addEventListener("ended", () => {
        if (!signal.aborted) this.setState({ status: "error", error: new Error("The camera has stopped") });
      });
      const { width = 0, height = 0 } = capture.source.getSettings();
      this.setState({ status: "ready", stream: new MediaStream([capture.track]), width, height, hasBackgroundFailed });
      // Some cameras deliver the requested shape only when they are opened a second time.
      if (!isAspectFix && width && height && !isWidescreen(width / height)) {
        const fix = () => signal.aborted || this.restart(options, { hasBackgroundFailed, isAspectFix: true });
        setTimeout(fix, ASPECT_FIX_DELAY_MS);
      }
    } catch (error) {
      if (signal.aborted) return;
      if (error instanceof BackgroundError)
        return this.restart({ ...options, backgroundImageId: "none" }, { hasBackgroundFailed: true, isAspectFix });
      this.setState({ status: "error", error });
    }
  }

  private release(): void {
    this.running.abort();
    this.running = new AbortController();
    this.capture?.stop();
    this.capture = undefined;
  }

  @action private setState(state: CameraPreviewState): void {
    this.state = state;
  }
}
