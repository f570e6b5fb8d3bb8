/*
 * Shows the camera preview with a choice of device and background, and can turn the camera on in
 * the current call. The device list comes from `getDeviceChoices`, the background is changed in a
 * second modal, and `useTurningOn` supplies both the action and its progress. That progress also
 * hides the preview on phones, before the camera is turned on.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { isMobilePlatform } from "@/core/shell/platformFlags";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { modal } from "@/uikit/modals/opener";
import { Select } from "@/uikit/select/Select";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import { getDeviceChoices } from "../deviceChoices";
import { useTurningOn } from "../useTurningOn";
import styles from "./Camera.module.css";
import { CameraPreviewStage } from "./CameraPreviewStage";

/**
 * The dynamic import delays loading the gallery's code until it is first needed.
 */
const openBackgroundGallery = modal(() => import("./BackgroundImageGalleryModal"), { key: "background-gallery" });

export const CameraPreviewModal = observer(function CameraPreviewModal({
  showEnableCameraButton = true,
}: {
  /**
   * If false, the modal only previews and adjusts the camera, even during a call.
   */
  showEnableCameraButton?: boolean;
}) {
  const close = useCloseModal();
  // The arrow function keeps `MediaEngineFacade` as `this` for the call.
  const { isStarting, turnOn } = useTurningOn((isEnabled) => MediaEngineFacade.setCameraEnabled(isEnabled));
  const { selfVideo, canStream } = LocalVoiceStateStore;
  // The button needs a room to send video to and the permission to stream, and is pointless once
  // the camera is on.
  const canEnable = showEnableCameraButton && MediaEngineFacade.room && canStream && !selfVideo;
  // Phones can't open their camera twice: the preview would end the video that is being sent.
  const hasPreview = !isMobilePlatform || !(selfVideo || isStarting);

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Camera Preview`} />
      <ModalContent>
        <div className={styles.content}>
          {hasPreview && <CameraPreviewStage />}
          <Select label={t`Camera`} isSearchable={false} {...getDeviceChoices("video")} />
          <div className={styles.row}>
            {t`Background`}
            <Button
              variant="secondary"
              small
              fitContent
              onClick={() => void openBackgroundGallery()}
            >{t`Change Background`}</Button>
          </div>
        </div>
      </ModalContent>
      <ModalFooter>
        <Button variant="secondary" onClick={close}>{t`Cancel`}</Button>
        {canEnable && <Button submitting={isStarting} onClick={() => void turnOn()}>{t`Turn On Camera`}</Button>}
      </ModalFooter>
    </ModalRoot>
  );
});
