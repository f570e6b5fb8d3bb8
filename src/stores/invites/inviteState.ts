import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import type { Invite } from "@/core/wire/invites";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { getGuildCounts } from "@/stores/members/getGuildCounts";
import { UserStore } from "@/stores/users/UserStore";

export type InviteGuild = NonNullable<Invite["guild"]>;
export type InvitePack = NonNullable<Invite["pack"]>;

/** Returns what an invite leads to, or undefined if this client can't use it. */
export function getInviteTarget({ type, guild, channel, pack }: Invite) {
  if (type === 0 && guild) return { kind: "guild", guild } as const;
  if (type === 1 && channel) return { kind: "group", channel } as const;
  if ((type === 2 || type === 3) && pack) return { kind: "pack", pack } as const;
}

export const isGuildMember = (guildId: Id): boolean =>
  Boolean(GuildMemberStore.getMember(guildId, UserStore.currentUserId ?? ""));

export const isInviteJoinBlocked = (guild: InviteGuild): boolean =>
  guild.features.includes("INVITES_DISABLED") && !isGuildMember(guild.id);

export function getJoinLabel(guild: InviteGuild): string {
  if (isGuildMember(guild.id)) return t`Go to Community`;
  return isInviteJoinBlocked(guild) ? t`Invites Disabled` : t`Join Community`;
}

export const getInstallLabel = ({ type }: InvitePack): string =>
  type === "emoji" ? t`Install Emoji Pack` : t`Install Sticker Pack`;

/** For members, the counts come from the stores: the invite's may be old. Groups have no `presenceCount`. */
export function getInviteCounts({ guild, channel, presence_count, member_count }: Invite) {
  if (guild && isGuildMember(guild.id)) return getGuildCounts(guild.id, presence_count);
  if (guild) return { presenceCount: presence_count, memberCount: member_count };
  const group = ChannelStore.getChannel(channel?.id);
  return { memberCount: group ? new Set([...group.recipientIds, UserStore.currentUserId]).size : member_count };
}
