import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { UserStore } from "@/stores/users/UserStore";

/** The fields that determine whom a message mentions. */
export interface MentionFields {
  readonly channelId: Id;
  readonly guildId?: Id;
  readonly authorId: Id;
  readonly mentionEveryone: boolean;
  readonly mentions: readonly { readonly id: Id }[];
  readonly mentionRoles: readonly Id[];
}

/** Reads the fields from the server's data, to avoid building records for channels that aren't open. */
export const toMentionFields = (message: Message): MentionFields => ({
  channelId: message.channel_id,
  guildId: message.guild_id,
  authorId: message.author.id,
  mentionEveryone: message.mention_everyone,
  mentions: message.mentions,
  mentionRoles: message.mention_roles,
});

/** Returns the message's guild, or its channel's guild if the message doesn't name it. */
export const getGuildId = ({ guildId, channelId }: MentionFields): Id | undefined =>
  guildId ?? ChannelStore.getChannel(channelId)?.guildId;

export const mentionsCurrentUser = ({ mentions }: Pick<MentionFields, "mentions">): boolean =>
  mentions.length > 0 && mentions.some(({ id }) => id === UserStore.currentUserId);

/** Whether the message mentions a role that the current user has in its guild. */
export function mentionsRoleOfCurrentUser(message: MentionFields): boolean {
  const { mentionRoles } = message;
  if (!mentionRoles.length) return false;
  const roles = GuildMemberStore.getMember(getGuildId(message), UserStore.currentUserId)?.roles;
  return roles !== undefined && mentionRoles.some((id) => roles.has(id));
}

/** Whether the message mentions the current user: directly, by a role or with @everyone. */
export const isMentioned = (message: MentionFields): boolean =>
  message.mentionEveryone || mentionsCurrentUser(message) || mentionsRoleOfCurrentUser(message);
