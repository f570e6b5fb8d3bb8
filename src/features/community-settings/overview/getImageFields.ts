import { t } from "@lingui/core/macro";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { CropAssetType, getCropAssetConfig } from "@/uikit/crop/cropAssets";
import type { ImageFieldName, ImageValue } from "./useOverviewForm";

interface ImageFieldOptions {
  assetType: CropAssetType;
  isSaved: boolean;
  heading: string;
  uploadText: string;
  description: string;
  name: string;
  animatedRefusal: string | undefined;
}

export function getImageFields(guild: GuildRecord): Record<ImageFieldName, ImageFieldOptions> {
  const { minWidth, minHeight } = getCropAssetConfig(CropAssetType.SPLASH);
  const canAnimateIcon = guild.features.has("ANIMATED_ICON");
  const canAnimateBanner = guild.features.has("ANIMATED_BANNER");
  return {
    icon: {
      assetType: CropAssetType.GUILD_ICON,
      isSaved: Boolean(guild.icon),
      heading: t`Icon`,
      uploadText: t`Upload Icon`,
      description: canAnimateIcon
        ? t`JPEG, PNG, GIF, WebP. Max 10MB. Recommended: 512×512px`
        : t`JPEG, PNG, WebP. Max 10MB. Recommended: 512×512px`,
      name: t`Icon`,
      animatedRefusal: canAnimateIcon ? undefined : t`Animated icons require the ANIMATED_ICON guild feature.`,
    },
    banner: {
      assetType: CropAssetType.GUILD_BANNER,
      isSaved: Boolean(guild.banner),
      heading: t`Banner`,
      uploadText: t`Upload Banner`,
      description: canAnimateBanner
        ? t`JPEG, PNG, GIF, WebP. Max 10MB. Minimum: ${minWidth}×${minHeight} (16:9)`
        : t`JPEG, PNG, WebP. Max 10MB. Minimum: ${minWidth}×${minHeight} (16:9)`,
      name: t`Banner`,
      animatedRefusal: canAnimateBanner ? undefined : t`Animated banners require the ANIMATED_BANNER guild feature.`,
    },
    splash: {
      assetType: CropAssetType.SPLASH,
      isSaved: Boolean(guild.splash),
      heading: t`Invite Background`,
      uploadText: t`Upload Background`,
      description: t`JPEG, PNG, WebP. Max 10MB. Minimum: ${minWidth}×${minHeight}px (16:9)`,
      name: t`Splash`,
      animatedRefusal: t`Splash images cannot be animated. Please use JPEG, PNG, or WebP.`,
    },
    embed_splash: {
      assetType: CropAssetType.EMBED_SPLASH,
      isSaved: Boolean(guild.embedSplash),
      heading: t`Chat Embed Background`,
      uploadText: t`Upload Background`,
      description: t`JPEG, PNG, WebP. Max 10MB. Minimum: ${minWidth}×${minHeight}px (16:9). Shown in invite embeds in chat.`,
      name: t`Embed splash`,
      animatedRefusal: t`Embed splash images cannot be animated. Please use JPEG, PNG, or WebP.`,
    },
  };
}

/** Returns the newly chosen image, null if the image was removed, or else the saved one. */
export const getShownImage = (value: ImageValue, savedUrl: string | null): string | null =>
  value === undefined ? savedUrl : value;
