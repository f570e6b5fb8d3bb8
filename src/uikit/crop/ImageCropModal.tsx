import { Trans, useLingui } from "@lingui/react/macro";
import { ArrowClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowClockwise";
import { ImageSquareIcon } from "@phosphor-icons/react/dist/csr/ImageSquare";
import { RectangleIcon } from "@phosphor-icons/react/dist/csr/Rectangle";
import { SquareIcon } from "@phosphor-icons/react/dist/csr/Square";
import { useCallback, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { Button } from "../buttons/Button";
import { WarningAlert } from "../indicators/WarningAlert";
import { Slider } from "../inputs/Slider";
import { ModalContent } from "../modals/ModalContent";
import { useCloseModal } from "../modals/ModalContext";
import { ModalFooter } from "../modals/ModalFooter";
import { ModalHeader } from "../modals/ModalHeader";
import { ModalRoot } from "../modals/ModalRoot";
import { ToastStore } from "../toasts/ToastStore";
import { Tooltip } from "../tooltip/Tooltip";
import { Cropper } from "./Cropper";
import { type CropAssetType, getCropAssetConfig, getCropTexts } from "./cropAssets";
import {
  type Crop,
  computeCropRegion,
  constrainCrop,
  INITIAL_CROP,
  MAX_ZOOM,
  rotateCrop,
  type Size,
} from "./cropGeometry";
import { cropImage } from "./cropImage";
import styles from "./ImageCropModal.module.css";

const log = new Logger("ImageCropModal");

interface ImageCropModalProps {
  file: Blob;
  /** The URL of `file`. */
  imageUrl: string;
  assetType: CropAssetType;
  onCropComplete: (blob: Blob) => void;
  /** Adds a button that takes the picture uncropped. */
  onSkip?: () => void;
}

/** Lets the user crop a picture for an avatar, icon, banner or background. */
export function ImageCropModal({ file, imageUrl, assetType, onCropComplete, onSkip }: ImageCropModalProps) {
  const { t } = useLingui();
  const close = useCloseModal();
  const config = getCropAssetConfig(assetType);
  const texts = getCropTexts(assetType);
  const [picture, setPicture] = useState<(Size & { image: HTMLImageElement }) | null>(null);
  const [crop, setCrop] = useState(INITIAL_CROP);
  const [isBroken, setIsBroken] = useState(false);
  const [isSaving, setIsSaving] = useState(false);
  const isModified = crop.zoom !== 1 || crop.heightRatio !== 1 || Boolean(crop.rotation || crop.x || crop.y);

  const change = useCallback(
    (next: (crop: Crop) => Crop) => picture && setCrop((crop) => constrainCrop(picture, next(crop), config)),
    [picture, config],
  );
  const slider = (field: "zoom" | "heightRatio") => {
    const set = (value: number) => change((crop) => ({ ...crop, [field]: value }));
    return { value: crop[field], step: 0.01, asValueChanges: set, onValueChange: set, className: styles.slider };
  };
  const closeUnlessSaving = () => !isSaving && close();

  async function save() {
    if (!picture) return;
    setIsSaving(true);
    try {
      const region = computeCropRegion(picture, crop, config);
      onCropComplete(await cropImage(file, picture.image, region, config.sizeLimitBytes));
      close();
    } catch (error) {
      log.error("Error cropping image:", error);
      ToastStore.error((error as Error).message || texts.error);
    } finally {
      setIsSaving(false);
    }
  }

  function skip() {
    onSkip?.();
    close();
  }

  return (
    <ModalRoot size="medium" onClose={closeUnlessSaving}>
      <ModalHeader title={texts.title} onClose={closeUnlessSaving} />
      <ModalContent className={styles.content}>
        {isBroken ? (
          <WarningAlert>{t`That image is invalid. Please try another one.`}</WarningAlert>
        ) : (
          <p className={styles.description}>{texts.description}</p>
        )}
        <Cropper
          imageUrl={imageUrl}
          picture={picture}
          crop={crop}
          config={config}
          onChange={change}
          onError={() => setIsBroken(true)}
          onLoad={(image) =>
            image.naturalWidth > 0 && setPicture({ image, width: image.naturalWidth, height: image.naturalHeight })
          }
        />
        <div className={styles.controls}>
          <div className={styles.sliders}>
            <Trans>Zoom</Trans>
            <ImageSquareIcon size={12} weight="fill" aria-hidden />
            <Slider aria-label={t`Zoom`} minValue={1} maxValue={MAX_ZOOM} {...slider("zoom")} />
            <ImageSquareIcon size={24} weight="fill" aria-hidden />
            {config.minHeightRatio < 1 && (
              <>
                <Trans>Height</Trans>
                <RectangleIcon size={12} weight="fill" aria-hidden />
                <Slider
                  aria-label={t`Height`}
                  minValue={config.minHeightRatio}
                  maxValue={1}
                  {...slider("heightRatio")}
                />
                <SquareIcon size={24} weight="fill" aria-hidden />
              </>
            )}
          </div>
          <Tooltip text={t`Rotate clockwise`}>
            <Button
              square
              variant="secondary"
              aria-label={t`Rotate clockwise`}
              icon={<ArrowClockwiseIcon size={24} />}
              disabled={isSaving}
              onClick={() => change(rotateCrop)}
            />
          </Tooltip>
        </div>
      </ModalContent>
      <ModalFooter className={styles.footer}>
        <Button
          small
          variant="secondary"
          className={styles.reset}
          disabled={isSaving || !isModified}
          onClick={() => setCrop(INITIAL_CROP)}
        >
          {t`Reset`}
        </Button>
        <Button small variant="secondary" disabled={isSaving} onClick={close}>
          {t`Cancel`}
        </Button>
        {onSkip && (
          <Button small variant="secondary" disabled={!picture || isSaving} onClick={skip}>
            {t`Skip Cropping`}
          </Button>
        )}
        <Button small disabled={!picture} submitting={isSaving} onClick={() => void save()}>
          {texts.save}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
}
