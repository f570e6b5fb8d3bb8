import type { OwnMemberProfile } from "@/stores/members/memberActions";
import type { AccountChanges } from "@/stores/users/accountActions";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";

const AVATAR_UNSET = 1;
const BANNER_UNSET = 2;

/** "custom" is an uploaded image. In a community profile, "inherit" shows the global image, and "unset" none. */
export type ImageMode = "inherit" | "custom" | "unset";

export interface ImageValue {
  mode: ImageMode;
  /** A newly chosen image, as a data URL. */
  upload: string | null;
}

const BADGE_FIELDS = [
  "premium_badge_hidden",
  "premium_badge_timestamp_hidden",
  "premium_badge_masked",
  "premium_badge_sequence_hidden",
] as const;

export type BadgeValues = Record<(typeof BADGE_FIELDS)[number], boolean>;

/** The fields have the server's names, so that its validation errors appear at the right fields. */
export interface ProfileValues {
  global_name: string;
  nick: string;
  pronouns: string;
  bio: string;
  accent_color: number | null;
  avatar: ImageValue;
  banner: ImageValue;
  badges: BadgeValues;
}

const toImageValue = (hash: string | null | undefined, isUnset = false): ImageValue => ({
  mode: isUnset ? "unset" : hash ? "custom" : "inherit",
  upload: null,
});

export const readGlobalProfile = (user: UserRecord): ProfileValues => ({
  global_name: user.globalName ?? "",
  nick: "",
  pronouns: user.pronouns ?? "",
  bio: user.bio ?? "",
  accent_color: user.accentColor ?? null,
  avatar: toImageValue(user.avatar),
  banner: toImageValue(user.banner),
  badges: Object.fromEntries(BADGE_FIELDS.map((field) => [field, user.toJSON()[field] ?? false])) as BadgeValues,
});

/** Returns the form's values for a community profile. Empty texts aren't filled from the global profile. */
export function readGuildProfile(
  user: UserRecord,
  { guildMember: member, guildMemberProfile: fields }: UserProfileRecord,
): ProfileValues {
  return {
    ...readGlobalProfile(user),
    nick: member?.nick ?? "",
    pronouns: fields?.pronouns ?? "",
    bio: fields?.bio ?? "",
    accent_color: fields?.accent_color ?? user.accentColor ?? null,
    avatar: toImageValue(member?.avatar, member?.isAvatarUnset()),
    banner: toImageValue(fields?.banner, member?.isBannerUnset()),
  };
}

/** Undefined keeps the stored image, null removes it. */
const toImageField = ({ mode, upload }: ImageValue) => (mode === "custom" ? (upload ?? undefined) : null);

const toText = (text: string | undefined) => (text === undefined ? undefined : text.trim() || null);

// Only changes are sent: other fields may have changed on another device, or the user may not be allowed to set them.

export function toGlobalUpdate({ avatar, banner, badges, ...changes }: Partial<ProfileValues>): AccountChanges {
  return {
    avatar: avatar && toImageField(avatar),
    banner: banner && toImageField(banner),
    global_name: toText(changes.global_name),
    pronouns: toText(changes.pronouns),
    bio: toText(changes.bio),
    accent_color: changes.accent_color,
    // Masking the badge also hides its number, so all badge settings are sent together.
    ...(badges && {
      ...badges,
      premium_badge_sequence_hidden: badges.premium_badge_masked || badges.premium_badge_sequence_hidden,
    }),
  };
}

/** Returns the update of a community profile. An unchanged image keeps its bit of `presentFlags`. */
export function toGuildUpdate(
  { avatar, banner, ...changes }: Partial<ProfileValues>,
  user: UserRecord,
  presentFlags: number,
): OwnMemberProfile {
  let flags = presentFlags;
  if (avatar) flags = (flags & ~AVATAR_UNSET) | (avatar.mode === "unset" ? AVATAR_UNSET : 0);
  if (banner) flags = (flags & ~BANNER_UNSET) | (banner.mode === "unset" ? BANNER_UNSET : 0);
  return {
    avatar: avatar && toImageField(avatar),
    banner: banner && toImageField(banner),
    profile_flags: avatar || banner ? flags || null : undefined,
    nick: toText(changes.nick),
    pronouns: toText(changes.pronouns),
    bio: toText(changes.bio),
    accent_color: changes.accent_color === user.accentColor ? null : changes.accent_color,
  };
}
