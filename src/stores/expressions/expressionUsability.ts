import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import type { AnyEmoji } from "./GuildEmoji";
import type { GuildSticker } from "./GuildStickerStore";

export interface ExpressionUsability {
  canUse: boolean;
  isLockedByPremium: boolean;
  isLockedByPermission: boolean;
  /** Why the user can't use the expression. Set only if it is locked. */
  lockReason?: string;
}

interface Rules {
  permission: bigint;
  lacksPermission: MessageDescriptor;
  lacksPremium: MessageDescriptor;
  lacksPremiumInDMs: MessageDescriptor;
}

const EMOJI_RULES: Rules = {
  permission: Permissions.USE_EXTERNAL_EMOJIS,
  lacksPermission: msg`You lack permission to use external emojis in this channel`,
  lacksPremium: msg`Unlock external custom emojis with Orvanite`,
  lacksPremiumInDMs: msg`Unlock custom emojis in DMs with Orvanite`,
};

const STICKER_RULES: Rules = {
  permission: Permissions.USE_EXTERNAL_STICKERS,
  lacksPermission: msg`You lack permission to use external stickers in this channel`,
  lacksPremium: msg`Unlock external stickers with Orvanite`,
  lacksPremiumInDMs: msg`Unlock stickers in DMs with Orvanite`,
};

const USABLE: ExpressionUsability = { canUse: true, isLockedByPremium: false, isLockedByPermission: false };

/** A guild's expressions are free in its own channels. Elsewhere the user needs premium, and in guilds a permission. */
function getUsability(guildId: Id | undefined, channel: ChannelRecord | null, rules: Rules): ExpressionUsability {
  if (!guildId || guildId === channel?.guildId) return USABLE;
  if (channel && !PermissionStore.canIn(channel, rules.permission)) {
    const lockReason = i18n._(rules.lacksPermission);
    return { canUse: false, isLockedByPremium: false, isLockedByPermission: true, lockReason };
  }
  if (UserStore.currentUser?.isPremium()) return USABLE;
  const lockReason = i18n._(channel?.guildId ? rules.lacksPremium : rules.lacksPremiumInDMs);
  return { canUse: false, isLockedByPremium: true, isLockedByPermission: false, lockReason };
}

export const getEmojiUsability = (emoji: AnyEmoji, channel: ChannelRecord | null): ExpressionUsability =>
  getUsability("guildId" in emoji ? emoji.guildId : undefined, channel, EMOJI_RULES);

/** Returns a test for usable emoji. It checks permissions once for each guild, not for each of thousands of emoji. */
export function createEmojiFilter(channel: ChannelRecord | null): (emoji: AnyEmoji) => boolean {
  const byGuild = new Map<Id, boolean>();
  return (emoji) => {
    if (!("guildId" in emoji)) return true;
    if (!byGuild.has(emoji.guildId)) byGuild.set(emoji.guildId, getEmojiUsability(emoji, channel).canUse);
    return byGuild.get(emoji.guildId)!;
  };
}

export const getStickerUsability = (sticker: GuildSticker, channel: ChannelRecord | null): ExpressionUsability =>
  getUsability(sticker.guildId, channel, STICKER_RULES);

/** Whether premium is all that the user lacks to use other communities' expressions in the channel. */
const lacksOnlyPremium = (channel: ChannelRecord | null, { permission }: Rules): boolean =>
  !UserStore.currentUser?.isPremium() && (!channel || PermissionStore.canIn(channel, permission));

export const shouldShowEmojiUpsell = (channel: ChannelRecord | null) => lacksOnlyPremium(channel, EMOJI_RULES);
export const shouldShowStickerUpsell = (channel: ChannelRecord | null) => lacksOnlyPremium(channel, STICKER_RULES);
