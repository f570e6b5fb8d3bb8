import { DEFAULT_ACCENT_COLOR, ME } from "@/core/api/constants";
import { getGuildMemberBannerUrl, getUserBannerUrl } from "@/core/api/imageUrls";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { colorToHex } from "@/core/util/ColorUtils";
import { WindowStore } from "@/core/window/WindowStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";

/** The unsaved avatar and banner of a profile that is being edited. */
export interface PictureOverrides {
  previewAvatarUrl?: string | null;
  previewBannerUrl?: string | null;
  hasClearedAvatar?: boolean;
  hasClearedBanner?: boolean;
  ignoreGuildAvatar?: boolean;
  ignoreGuildBanner?: boolean;
}

/** Returns whether a profile's banner, avatar and emoji are animated without the pointer over them. */
const shouldAnimateProfile = () => WindowStore.isWatched && !AccessibilityStore.useReducedMotion;

const isLocalUrl = (banner: string | null | undefined) => /^(blob|data):/.test(banner ?? "");

function getProfileBannerUrl(user: UserRecord, profile: UserProfileRecord, overrides: PictureOverrides, size: number) {
  if (overrides.hasClearedBanner) return null;
  if (overrides.previewBannerUrl) return overrides.previewBannerUrl;
  const animated = shouldAnimateProfile();
  const member = overrides.ignoreGuildBanner ? undefined : profile.guildMember;
  if (member?.isBannerUnset()) return null;
  const local = member && profile.guildMemberProfile?.banner;
  const banner = local || profile.userProfile.banner || user.banner;
  if (isLocalUrl(banner)) return banner;
  return local
    ? getGuildMemberBannerUrl({ guildId: member.guildId, userId: user.id, banner, animated })
    : getUserBannerUrl({ id: user.id, banner }, animated, size);
}

/** Returns what profile views show: name, images and texts of the community profile, or else the global ones. */
export function getProfileLook(
  user: UserRecord,
  profile: UserProfileRecord,
  overrides: PictureOverrides = {},
  bannerSize = 1024,
) {
  const { bio, pronouns, accent_color: accent } = profile.getEffectiveProfile();
  const isMoving = shouldAnimateProfile();
  return {
    user,
    profile,
    name: resolveDisplayName(user, profile.guildId ?? ME),
    bio,
    pronouns,
    isMoving,
    accentColor: accent == null ? DEFAULT_ACCENT_COLOR : colorToHex(accent),
    bannerUrl: getProfileBannerUrl(user, profile, overrides, bannerSize),
    /** Props of an `Avatar`. */
    avatar: {
      user,
      guildId: overrides.ignoreGuildAvatar ? null : profile.guildId,
      avatarUrl: overrides.hasClearedAvatar ? null : overrides.previewAvatarUrl || undefined,
      forceAnimate: isMoving,
    },
  };
}

export type ProfileLook = ReturnType<typeof getProfileLook>;

/** Returns the profile as users outside the community see it. */
export const toGlobalProfile = (profile: UserProfileRecord) =>
  profile.withUpdates({ guild_member_profile: undefined }).withGuildId(null);
