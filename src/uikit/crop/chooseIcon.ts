import { t } from "@lingui/core/macro";
import { fileToDataUrl } from "@/core/util/fileToDataUrl";
import { openImageCrop } from "@/open/media";
import { ToastStore } from "../toasts/ToastStore";
import { openFilePicker } from "../util/openFilePicker";
import { type CropAssetType, getCropAssetConfig } from "./cropAssets";

const STILL_TYPES = ["image/jpeg", "image/png", "image/webp"];

/** Lets the user choose and crop a still picture, and hands it over as a data URL. A refused file is told in a toast. */
export async function chooseIcon(assetType: CropAssetType, onChosen: (dataUrl: string) => void): Promise<void> {
  const [file] = await openFilePicker({ accept: [...STILL_TYPES, "image/gif"].join() });
  if (!file) return;
  const invalid = t`That image is invalid. Please try another one.`;
  const refusal =
    (file.size > getCropAssetConfig(assetType).sizeLimitBytes &&
      t`Icon file is too large. Please choose a file smaller than 10MB.`) ||
    (file.type === "image/gif" && t`Animated icons are not supported. Please use JPEG, PNG, or WebP.`) ||
    (!STILL_TYPES.includes(file.type) && invalid);
  const imageUrl = refusal ? null : await fileToDataUrl(file).catch(() => null);
  if (!imageUrl) {
    ToastStore.error(refusal || invalid);
    return;
  }
  await openImageCrop({
    imageUrl,
    assetType,
    sourceMimeType: file.type,
    onSkip: () => onChosen(imageUrl),
    onCropComplete: (blob) =>
      void fileToDataUrl(blob).then(onChosen, () =>
        ToastStore.error(t`Failed to process the cropped image. Please try again.`),
      ),
  });
}
