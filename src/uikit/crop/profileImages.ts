import { t } from "@lingui/core/macro";
import { chooseImage } from "./chooseImage";
import { CropAssetType } from "./cropAssets";

export type ProfileImageKind = "avatar" | "banner";

export const describeProfileImage = (kind: ProfileImageKind) =>
  kind === "avatar"
    ? {
        assetType: CropAssetType.AVATAR,
        name: t`Avatar`,
        change: t`Change Avatar`,
        remove: t`Remove Avatar`,
        hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Recommended: 512×512px`,
      }
    : {
        assetType: CropAssetType.PROFILE_BANNER,
        name: t`Banner`,
        change: t`Change Banner`,
        remove: t`Remove Banner`,
        hint: t`JPEG, PNG, GIF, WebP. Max 10MB. Minimum: 680×240px (17:6)`,
      };

export function chooseProfileImage(
  kind: ProfileImageKind,
  onChosen: (dataUrl: string) => void,
  onAnimatedRefused?: () => void,
): void {
  const { assetType, name } = describeProfileImage(kind);
  void chooseImage(assetType, { name, onChosen, onAnimatedRefused });
}
