import { t } from "@lingui/core/macro";

export const CropAssetType = {
  AVATAR: "avatar",
  GUILD_ICON: "guild_icon",
  CHANNEL_ICON: "channel_icon",
  GUILD_BANNER: "guild_banner",
  PROFILE_BANNER: "profile_banner",
  SPLASH: "splash",
  EMBED_SPLASH: "embed_splash",
} as const;
export type CropAssetType = (typeof CropAssetType)[keyof typeof CropAssetType];

export interface CropAssetConfig {
  aspectRatio: number;
  cropShape: "round" | "rect";
  maxWidth: number;
  maxHeight: number;
  /** Recommended, not enforced. */
  minWidth: number;
  minHeight: number;
  sizeLimitBytes: number;
  /** The smallest `heightRatio` of a `Crop`. Below 1, the user may choose a flatter frame. */
  minHeightRatio: number;
}

const ICON: CropAssetConfig = {
  aspectRatio: 1,
  cropShape: "round",
  maxWidth: 1024,
  maxHeight: 1024,
  minWidth: 256,
  minHeight: 256,
  sizeLimitBytes: 10 * 1024 * 1024,
  minHeightRatio: 1,
};
const BACKGROUND: CropAssetConfig = {
  ...ICON,
  aspectRatio: 16 / 9,
  cropShape: "rect",
  maxWidth: 2048,
  maxHeight: 1152,
  minWidth: 960,
  minHeight: 540,
  minHeightRatio: 0.5,
};
const CONFIGS: Record<CropAssetType, CropAssetConfig> = {
  avatar: ICON,
  // Shown as a rounded square, unlike people and groups.
  guild_icon: { ...ICON, cropShape: "rect" },
  channel_icon: ICON,
  guild_banner: BACKGROUND,
  profile_banner: {
    ...BACKGROUND,
    aspectRatio: 17 / 6,
    maxHeight: 723,
    minWidth: 680,
    minHeight: 240,
    minHeightRatio: 1,
  },
  splash: BACKGROUND,
  embed_splash: BACKGROUND,
};

export const getCropAssetConfig = (type: CropAssetType): CropAssetConfig => CONFIGS[type];

export function getCropTexts(type: CropAssetType) {
  const { minWidth, minHeight } = CONFIGS[type];
  const icon = { save: t`Save Icon`, error: t`Failed to crop icon. Please try again.` };
  const banner = { save: t`Save Banner`, error: t`Failed to crop banner. Please try again.` };
  const background = { save: t`Save Background`, error: t`Failed to crop background. Please try again.` };
  return {
    avatar: {
      save: t`Save Avatar`,
      error: t`Failed to crop avatar. Please try again.`,
      title: t`Crop Avatar`,
      description: t`Drag to reposition your avatar and use the scroll wheel or pinch to zoom. The recommended minimum size is 256×256 pixels.`,
    },
    guild_icon: {
      ...icon,
      title: t`Crop Community Icon`,
      description: t`Drag to reposition your community icon and use the scroll wheel or pinch to zoom. The recommended minimum size is 256×256 pixels.`,
    },
    channel_icon: {
      ...icon,
      title: t`Crop Group Icon`,
      description: t`Drag to reposition your group icon and use the scroll wheel or pinch to zoom. The recommended minimum size is 256×256 pixels.`,
    },
    guild_banner: {
      ...banner,
      title: t`Crop Banner`,
      description: t`Drag to reposition your banner and use the scroll wheel or pinch to zoom. The recommended minimum size is ${minWidth}×${minHeight} pixels (16:9).`,
    },
    profile_banner: {
      ...banner,
      title: t`Crop Profile Banner`,
      description: t`Drag to reposition your banner and use the scroll wheel or pinch to zoom. The recommended minimum size is ${minWidth}×${minHeight} pixels (17:6).`,
    },
    splash: {
      ...background,
      title: t`Crop Invite Background`,
      description: t`Drag to reposition your invite background and use the scroll wheel or pinch to zoom. The recommended minimum size is ${minWidth}×${minHeight} pixels (16:9).`,
    },
    embed_splash: {
      ...background,
      title: t`Crop Chat Embed Background`,
      description: t`Drag to reposition your chat embed background and use the scroll wheel or pinch to zoom. The recommended minimum size is ${minWidth}×${minHeight} pixels (16:9).`,
    },
  }[type];
}
