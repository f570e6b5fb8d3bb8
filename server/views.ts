// What the outside gets to see of the state: the JSON of people, communities, channels and messages.
import type { Channel, Embed, Guild, GuildFull, Id, Member, Message, Relationship, User } from "../src/core/wire.ts";
import { canSee, communityOf } from "./guilds/permissions.ts";
import { findPost } from "./messages/storedMessages.ts";
import { type Account, type Community, type Post, type Room, state } from "./state.ts";

const nobody = (id: Id): User => ({
  id,
  username: "deleted",
  discriminator: "0000",
  global_name: "Deleted user",
  avatar: null,
  avatar_color: null,
  flags: 0,
});

export function userView(id: Id): User {
  const user = state.users.get(id);
  if (!user) return nobody(id);
  const { username, discriminator, global_name, avatar, avatar_color, flags } = user;
  return {
    id,
    username,
    discriminator,
    global_name,
    avatar,
    avatar_color,
    flags,
    ...(user.bot && { bot: true }),
    ...(user.system && { system: true }),
  };
}

export function memberView(community: Community, userId: Id): Member | undefined {
  const member = community.members.get(userId);
  if (!member) return undefined;
  const { bio: _, pronouns: __, ...shown } = member;
  return { user: userView(userId), ...shown };
}

export const guildView = (community: Community): Guild => ({
  ...community.guild,
  member_count: community.members.size,
});

export function channelView(room: Room, reader: Id): Channel {
  if (room.channel.guild_id) return room.channel;
  return { ...room.channel, recipients: room.people.filter((id) => id !== reader).map(userView) };
}

/** The whole community as one member sees it; `known` are the people to introduce. */
export function communityView(community: Community, reader: Id, known: Iterable<Id>): GuildFull {
  const shown = new Set([reader, ...known]);
  return {
    id: community.guild.id,
    joined_at: community.members.get(reader)!.joined_at,
    properties: guildView(community),
    roles: [...community.roles.values()],
    channels: [...community.rooms.values()]
      .filter((room) => canSee(reader, room))
      .map((room) => channelView(room, reader)),
    emojis: community.emojis,
    stickers: community.stickers,
    voice_states: [...state.voice.values()].filter((voice) => voice.guild_id === community.guild.id),
    members: [...shown].map((id) => memberView(community, id)).filter((member) => member !== undefined),
  };
}

/** Files are kept by their path; outside they have whole addresses. */
const placed = <Kind extends { url: string; proxy_url: string }>(file: Kind): Kind => ({
  ...file,
  url: absolute(file.url),
  proxy_url: absolute(file.proxy_url),
});
const absolute = (url: string): string => (url.startsWith("/") ? state.origin + url : url);

function embedView(embed: Embed): Embed {
  const shown = { ...embed };
  for (const kind of ["image", "thumbnail", "video", "audio"] as const)
    if (embed[kind]) shown[kind] = placed(embed[kind]);
  for (const kind of ["author", "footer"] as const)
    if (shown[kind]?.proxy_icon_url)
      Object.assign(shown, { [kind]: { ...shown[kind], proxy_icon_url: absolute(shown[kind].proxy_icon_url) } });
  return shown;
}

export function messageView(post: Post, reader: Id, deep = true): Message {
  const { authorId, mentionIds, reactions, pinnedAt: _, webhook, ...message } = post;
  const room = state.rooms.get(post.channel_id)!;
  const source = deep && post.type === 19 && findPost(room, post.message_reference?.message_id);
  return {
    ...message,
    author: webhook ?? userView(authorId),
    mentions: mentionIds.map(userView),
    attachments: post.attachments.map(placed),
    embeds: post.embeds.map(embedView),
    ...(post.message_snapshots && {
      message_snapshots: post.message_snapshots.map(({ content, attachments, embeds }) => ({
        content,
        attachments: attachments.map(placed),
        embeds: embeds.map(embedView),
      })),
    }),
    reactions: reactions.map(({ emoji, userIds }) => ({
      emoji,
      count: userIds.length,
      ...(userIds.includes(reader) && { me: true as const }),
    })),
    ...(source && { referenced_message: messageView(source, reader, false) }),
  };
}

/** With it the client learns who writes, without asking for the member. */
export function writerView(post: Post): Pick<Message, "member"> {
  const community = communityOf(state.rooms.get(post.channel_id)!);
  const member = community && !post.webhook_id && memberView(community, post.authorId);
  if (!member) return {};
  const { user: _, ...rest } = member;
  return { member: rest };
}

export const relationshipView = (account: Account, otherId: Id): Relationship => ({
  id: otherId,
  user: userView(otherId),
  ...account.relationships.get(otherId)!,
});
