import { t } from "@lingui/core/macro";
import { fileToDataUrl } from "@/core/util/fileToDataUrl";
import { openImageCrop } from "@/open/media";
import { ToastStore } from "../toasts/ToastStore";
import { openFilePicker } from "../util/openFilePicker";
import { type CropAssetType, getCropAssetConfig } from "./cropAssets";

const STILL_TYPES = ["image/jpeg", "image/png", "image/webp"];
const GIF = "image/gif";
const MEBIBYTE = 1024 * 1024;

interface ChooseImageOptions {
  /** What messages call the picture. */
  name: string;
  /** Refuses GIFs with this message. */
  animatedRefusal?: string;
  /** Refuses GIFs by calling this, for callers that have more to say than a toast. */
  onAnimatedRefused?: () => void;
  /** Called with the reading of a file, and of what the crop made of it. */
  onReading?: (isReading: boolean) => void;
  onChosen: (dataUrl: string) => void;
}

/** Lets the user choose and crop a picture, and hands it over as a data URL. A refused file is told in a toast. */
export async function chooseImage(
  assetType: CropAssetType,
  { name, animatedRefusal, onAnimatedRefused, onReading, onChosen }: ChooseImageOptions,
): Promise<void> {
  const [file] = await openFilePicker({ accept: (animatedRefusal ? STILL_TYPES : [...STILL_TYPES, GIF]).join() });
  if (!file) return;
  const { sizeLimitBytes } = getCropAssetConfig(assetType);
  const maxMB = Math.round(sizeLimitBytes / MEBIBYTE);

  async function read(blob: Blob, refusal: string | false | undefined, failure: string) {
    onReading?.(true);
    const dataUrl = refusal ? null : await fileToDataUrl(blob).catch(() => null);
    onReading?.(false);
    if (!dataUrl) ToastStore.error(refusal || failure);
    return dataUrl;
  }

  const type = /\.gif$/i.test(file.name) ? GIF : file.type.toLowerCase() || "image/png";
  if (type === GIF && onAnimatedRefused && file.size <= sizeLimitBytes) return onAnimatedRefused();
  const invalid = t`That image is invalid. Please try another one.`;
  const refusal =
    (file.size > sizeLimitBytes && t`${name} file is too large. Please choose a file smaller than ${maxMB}MB.`) ||
    (type === GIF ? animatedRefusal : !STILL_TYPES.includes(type) && invalid);
  const picture = new Blob([file], { type });
  const imageUrl = await read(picture, refusal, invalid);
  if (!imageUrl) return;
  await openImageCrop({
    imageUrl,
    assetType,
    file: picture,
    onSkip: () => onChosen(imageUrl),
    async onCropComplete(blob) {
      const cropped = await read(
        blob,
        blob.size > sizeLimitBytes &&
          t`Cropped image is too large. Please choose a smaller area or a smaller file (max ${maxMB}MB).`,
        t`Failed to process the cropped image. Please try again.`,
      );
      if (cropped) onChosen(cropped);
    },
  });
}
