import { PremiumType } from "@/core/api/constants";
import { UserProfileRecord } from "./UserProfileRecord";
import type { UserRecord } from "./UserRecord";

/** Unsaved edits. Absent keys keep the saved value; null clears. */
export interface ProfilePreviewValues {
  previewBannerUrl?: string | null;
  hasClearedBanner?: boolean;
  previewBio?: string | null;
  previewPronouns?: string | null;
  previewAccentColor?: number | null;
  previewBadgeSettings?: Partial<BadgeSettings>;
}

interface BadgeSettings {
  premium_badge_hidden: boolean;
  premium_badge_masked: boolean;
  premium_badge_timestamp_hidden: boolean;
  premium_badge_sequence_hidden: boolean;
}

/** Builds a profile from the user's known data, without a request. */
export function buildPreviewProfile(user: UserRecord, preview: ProfilePreviewValues = {}): UserProfileRecord {
  const { previewBio = user.bio, previewPronouns = user.pronouns, previewAccentColor = user.accentColor } = preview;
  const banner = preview.hasClearedBanner ? null : preview.previewBannerUrl || user.banner;
  return new UserProfileRecord(user.id, null, {
    user_profile: {
      bio: previewBio || null,
      pronouns: previewPronouns || null,
      accent_color: previewAccentColor ?? null,
      banner: banner || null,
      banner_color: null,
    },
    timezone_offset: null,
    ...premiumBadge(user, preview.previewBadgeSettings),
  });
}

/** Returns the premium badge as others see it, without what the user hides. */
function premiumBadge(user: UserRecord, preview: Partial<BadgeSettings> = {}) {
  const isHidden = preview.premium_badge_hidden ?? user.premiumBadgeHidden;
  if (!user.premiumType || isHidden) {
    return { premium_type: null, premium_since: null, premium_lifetime_sequence: null };
  }
  const isLumenary = user.premiumType === PremiumType.LUMENARY;
  const isMasked = isLumenary && (preview.premium_badge_masked ?? user.premiumBadgeMasked);
  const hidesSequence = isLumenary && (preview.premium_badge_sequence_hidden ?? user.premiumBadgeSequenceHidden);
  const hidesSince = preview.premium_badge_timestamp_hidden ?? user.premiumBadgeTimestampHidden;
  return {
    premium_type: isMasked ? PremiumType.ORVANITE : user.premiumType,
    premium_since: hidesSince ? null : (user.premiumSince?.toISOString() ?? null),
    premium_lifetime_sequence: hidesSequence ? null : (user.premiumLifetimeSequence ?? null),
  };
}
