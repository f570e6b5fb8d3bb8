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
  /** The name of the picture in error messages. */
  name: string;
  /** Refuses GIFs with this message. */
  animatedRefusal?: string;
  /** Called instead of `onChosen` for a GIF within the size limit, for example to say that it needs a subscription. */
  onAnimatedRefused?: () => void;
  /** Called with true when reading the chosen or the cropped picture begins, and with false when it ends. */
  onReading?: (isReading: boolean) => void;
  onChosen: (dataUrl: string) => void;
}

/** Lets the user choose and crop a picture, and passes on its data URL. A toast says why a file is refused. */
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
