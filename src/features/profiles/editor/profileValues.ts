import type { AccountChanges } from "@/stores/users/accountActions";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import type { UserRecord } from "@/stores/users/UserRecord";

const AVATAR_UNSET = 1;
const BANNER_UNSET = 2;

/** "custom" has an image of its own. In a community "inherit" shows the global one, and "unset" none. */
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

/** Named as on the wire, so that the server's errors find their fields. */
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

/** Texts that the community lacks stay empty: they are never filled from the global profile. */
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

const toText = (text: string) => text.trim() || null;

export function toGlobalUpdate(values: ProfileValues, changes: Partial<ProfileValues>): AccountChanges {
  const { badges } = values;
  return {
    avatar: changes.avatar && toImageField(changes.avatar),
    banner: changes.banner && toImageField(changes.banner),
    global_name: toText(values.global_name),
    pronouns: toText(values.pronouns),
    bio: toText(values.bio),
    accent_color: values.accent_color,
    ...badges,
    premium_badge_sequence_hidden: badges.premium_badge_masked || badges.premium_badge_sequence_hidden,
  };
}

export function toGuildUpdate(values: ProfileValues, user: UserRecord) {
  const flags =
    (values.avatar.mode === "unset" ? AVATAR_UNSET : 0) | (values.banner.mode === "unset" ? BANNER_UNSET : 0);
  return {
    avatar: toImageField(values.avatar),
    banner: toImageField(values.banner),
    nick: toText(values.nick),
    pronouns: toText(values.pronouns),
    bio: toText(values.bio),
    accent_color: values.accent_color === user.accentColor ? null : values.accent_color,
    profile_flags: flags || null,
  };
}
