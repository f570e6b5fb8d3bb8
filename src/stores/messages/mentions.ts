import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";

/** The fields that determine whom a message mentions. */
export interface Addressed {
  readonly channelId: Id;
  readonly guildId?: Id;
  readonly authorId: Id;
  readonly mentionEveryone: boolean;
  readonly mentions: readonly { readonly id: Id }[];
  readonly mentionRoles: readonly Id[];
}

/** The same fields from raw data, to avoid building records for channels that aren't open. */
export const readAddress = (message: Message): Addressed => ({
  channelId: message.channel_id,
  guildId: message.guild_id,
  authorId: message.author.id,
  mentionEveryone: message.mention_everyone,
  mentions: message.mentions,
  mentionRoles: message.mention_roles,
});

/** A message need not name its guild. */
export const getGuildId = ({ guildId, channelId }: Addressed): Id | undefined =>
  guildId ?? ChannelStore.getChannel(channelId)?.guildId;

export const namesUser = ({ mentions }: Pick<Addressed, "mentions">): boolean =>
  mentions.length > 0 && mentions.some(({ id }) => id === UserStore.currentUserId);

/** By a role that the user holds in the message's community. */
export function namesRoleOfUser(message: Addressed): boolean {
  const { mentionRoles } = message;
  if (!mentionRoles.length) return false;
  const roles = GuildMemberStore.getMember(getGuildId(message), UserStore.currentUserId)?.roles;
  return roles !== undefined && mentionRoles.some((id) => roles.has(id));
}

/** Whether it mentions the current user: directly, by a role or with @everyone. */
export const isMentioned = (message: Addressed): boolean =>
  message.mentionEveryone || namesUser(message) || namesRoleOfUser(message);
