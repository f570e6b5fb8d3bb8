import { PublicEnv } from "../instance/PublicEnv";
import { RuntimeConfigStore } from "../instance/RuntimeConfigStore";
import { DeveloperOptionsStore } from "../settings/DeveloperOptionsStore";
import { isIOS } from "../shell/platformFlags";
import type { StoredAccount } from "../storage/AccountStorage";
import { buildMediaUrl } from "./mediaUrls";

// Uploaded images are on the media host, by owner and hash. The prefix "a_" marks an animated one and is not part of
// the path.

type Hash = string | null | undefined;

/** Background colors for users without an avatar, indexed by `getDefaultAvatarIndex`. */
export const DEFAULT_AVATAR_COLORS = ["#4641D9", "#F0B100", "#00BBA7", "#2B7FFF", "#AD46FF", "#6A7282"] as const;

const parseMediaHash = (hash: string): { animated: boolean; hash: string } => ({
  animated: hash.startsWith("a_"),
  hash: hash.replace(/^a_/, ""),
});

function fileUrl(path: string, size?: number, mediaEndpoint = RuntimeConfigStore.mediaEndpoint): string {
  if (DeveloperOptionsStore.forceRenderPlaceholders) return "";
  return buildMediaUrl(`${mediaEndpoint}/${path}${size ? `?size=${size}` : ""}`);
}

function pictureUrl(folder: string, given: Hash, size: number, animate = false): string | null {
  if (!given) return null;
  const { animated, hash } = parseMediaHash(given);
  return fileUrl(`${folder}/${hash}.${animated && animate ? "gif" : "webp"}`, size);
}

export const getDefaultAvatarIndex = (userId: string): number => Number(BigInt(userId) % 6n);

const getDefaultAvatarUrl = (index: number): string =>
  `${PublicEnv.PUBLIC_AVATAR_GENERATOR}/9.x/miniavs/svg?seed=nembra-default-${index}&backgroundType=solid&radius=50`;

export const getUserAvatarUrl = (user: { id: string; avatar?: Hash }, animate = false) =>
  pictureUrl(`avatars/${user.id}`, user.avatar, 160, animate);

/** Returns the avatar or a generated one, because system notifications need an image for every user. */
export const getUserIconUrl = (user: { id: string; avatar?: Hash }): string =>
  getUserAvatarUrl(user) ?? getDefaultAvatarUrl(getDefaultAvatarIndex(user.id));

/** Returns the avatar's address on the instance of the account, which may not be the current one. */
export const getAccountAvatarUrl = ({
  userId,
  userData,
  instance,
}: Pick<StoredAccount, "userId" | "userData" | "instance">) =>
  userData?.avatar
    ? fileUrl(`avatars/${userId}/${parseMediaHash(userData.avatar).hash}.webp`, 160, instance?.mediaEndpoint)
    : null;

export const getUserBannerUrl = (user: { id: string; banner?: Hash }, animate = false, size = 1024) =>
  pictureUrl(`banners/${user.id}`, user.banner, size, animate);

export const getGuildIconUrl = (guild: { id: string; icon?: Hash }, animate = false) =>
  pictureUrl(`icons/${guild.id}`, guild.icon, 160, animate);

export const getGuildBannerUrl = (guild: { id: string; banner?: Hash }, animate = false) =>
  pictureUrl(`banners/${guild.id}`, guild.banner, 1024, animate);

export const getGuildSplashUrl = (guild: { id: string; splash?: Hash }, size = 1024) =>
  pictureUrl(`splashes/${guild.id}`, guild.splash, size);

export const getGuildEmbedSplashUrl = (guild: { id: string; embedSplash?: Hash }, size = 1024) =>
  pictureUrl(`embed-splashes/${guild.id}`, guild.embedSplash, size);

interface MemberPicture {
  guildId: string;
  userId: string;
  animated?: boolean;
}

export const getGuildMemberAvatarUrl = ({ guildId, userId, avatar, animated }: MemberPicture & { avatar?: Hash }) =>
  pictureUrl(`guilds/${guildId}/users/${userId}/avatars`, avatar, 160, animated);

export const getGuildMemberBannerUrl = ({ guildId, userId, banner, animated }: MemberPicture & { banner?: Hash }) =>
  pictureUrl(`guilds/${guildId}/users/${userId}/banners`, banner, 1024, animated);

/** The picture of a group conversation. */
export const getChannelIconUrl = (channelId: string, icon: Hash, size = 160) =>
  pictureUrl(`icons/${channelId}`, icon, size);

/** The image of a built-in emoji, by its code points. iOS uses the system's emoji. */
export const getEmojiVectorUrl = (codepoints: string): string | null =>
  isIOS || !codepoints ? null : `${PublicEnv.PUBLIC_EMOJI_IMAGES}/${codepoints}.svg`;

/** The address has no size, so that callers can add the one they need. */
export const getEmojiUrl = ({ id, animated }: { id: string; animated?: boolean }): string =>
  fileUrl(`emojis/${id}.${animated ? "gif" : "webp"}`);

export const getStickerUrl = ({ id, animated, size = 320 }: { id: string; animated?: boolean; size?: number }) =>
  fileUrl(`stickers/${id}.${animated ? "gif" : "webp"}`, size === 320 ? 320 : 160);
