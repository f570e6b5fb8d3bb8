/*
 * Connects a `CameraPreview` to a video element and shows its progress. One effect starts the
 * preview, another hands the stream to the element, and the markup follows `state.status`: a
 * spinner while initializing or fixing, a message after an error, and the size and frame rate once
 * ready. A failed background leaves the video running and adds a warning below it.
 */
import { t } from "@lingui/core/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import { Spinner } from "@/uikit/indicators/Spinner";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { CameraPreview, isWidescreen } from "@/voice/camera/CameraPreview";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import styles from "./Camera.module.css";

/** Shows the camera as the other participants will see it. The camera runs while this component is mounted. */
export const CameraPreviewStage = observer(function CameraPreviewStage() {
  // The initializer function runs once per mount. Passing `new CameraPreview()` directly would
  // create another object on each render.
  const [preview] = useState(() => new CameraPreview());
  const video = useRef<HTMLVideoElement>(null);
  const { state } = preview;
  // The value returned by `start` becomes the effect's cleanup, so the arrow function must keep
  // returning it.
  useEffect(() => preview.start(), [preview]);
  // A stream can't be given to the video as a plain attribute, so it is assigned here after
  // rendering. Any status but "ready" clears it, which removes the last frame. The toast belongs
  // in an effect too, because rendering may happen more often than the state changes.
  useEffect(() => {
    if (video.current) video.current.srcObject = state.status === "ready" ? state.stream : null;
    if (state.status === "error")
      ToastStore.error(t`Failed to start camera preview. Please check your camera permissions.`);
  }, [state]);
  // For 1280 × 720 this is 1.777…, shown as 1.778. It is false until the size is known.
  const ratio = state.status === "ready" && state.width / state.height;

  return (
    <>
      <div className={styles.stage}>
        <video disablePictureInPicture ref={video} aria-label={t`Camera Preview`} autoPlay muted playsInline />
        {(state.status === "initializing" || state.status === "fixing") && (
          <div className={styles.notice}>
            <Spinner />
            {state.status === "fixing" ? t`Optimizing camera...` : t`Initializing camera...`}
          </div>
        )}
        {state.status === "error" && (
          <div role="alert" className={styles.notice}>
            <strong>{t`Camera error`}</strong>
            {(state.error instanceof Error && state.error.message) || t`Unknown error`}
          </div>
        )}
        {state.status === "ready" && (
          <div className={styles.badges}>
            <span>{t`Live Preview`}</span>
            {ratio && (
              <span dir="ltr">
                {state.width} × {state.height} · AR: {ratio.toFixed(3)} · {VoiceSettingsStore.quality.videoFrameRate}fps
                {!isWidescreen(ratio) && (
                  <Tooltip text={t`Not 16:9 aspect ratio`}>
                    <span role="img">
                      <WarningIcon size={14} weight="fill" />
                    </span>
                  </Tooltip>
                )}
              </span>
            )}
          </div>
        )}
      </div>
      {state.status === "ready" && state.hasBackgroundFailed && (
        <WarningAlert>{t`Your background can't be applied on this device.`}</WarningAlert>
      )}
    </>
  );
});
