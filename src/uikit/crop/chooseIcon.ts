import { t } from "@lingui/core/macro";
import { chooseImage } from "./chooseImage";
import type { CropAssetType } from "./cropAssets";

/** `chooseImage` for an icon that can't be animated. */
export const chooseIcon = (assetType: CropAssetType, onChosen: (dataUrl: string) => void): Promise<void> =>
  chooseImage(assetType, {
    name: t`Icon`,
    animatedRefusal: t`Animated icons are not supported. Please use JPEG, PNG, or WebP.`,
    onChosen,
  });
