// What people do with messages. Each of these changes a conversation and tells those who see it.
import type { Id, ReactionEmoji } from "../../src/core/wire.ts";
import { isoTime } from "../ids.ts";
import { communityOf } from "../guilds/permissions.ts";
import { addPost } from "./storedMessages.ts";
import { markRead } from "../channels/readStates.ts";
import { type Post, type Room, state } from "../state.ts";
import { only, readersOf, tell } from "../gateway/broadcast.ts";
import { channelView, messageView, writerView } from "../views.ts";

export type Draft = Partial<Post> & { nonce?: string };

/** They hear every message after those who read it. */
export const hearers = new Set<(room: Room, post: Post) => void>();

export function sendMessage(room: Room, authorId: Id, { nonce, ...draft }: Draft): Post {
  if (!room.channel.guild_id) for (const id of room.people) openPrivate(room, id);
  const post = addPost(room, authorId, draft);
  const author = state.accounts.get(authorId);
  if (author && !post.webhook_id) markRead(author, room, post.id);
  tell(readersOf(room), "MESSAGE_CREATE", (reader) => ({
    ...messageView(post, reader),
    ...writerView(post),
    ...(nonce && { nonce }),
  }));
  for (const hear of hearers) hear(room, post);
  return post;
}

/** Puts a private channel into somebody's list. */
export function openPrivate(room: Room, userId: Id): void {
  const account = state.accounts.get(userId);
  if (!account || room.channel.id === userId || account.openDms.has(room.channel.id)) return;
  account.openDms.add(room.channel.id);
  tell(only(userId), "CHANNEL_CREATE", channelView(room, userId));
}

export function updateMessage(room: Room, post: Post, changes: Partial<Post>): void {
  Object.assign(post, changes);
  tell(readersOf(room), "MESSAGE_UPDATE", (reader) => messageView(post, reader));
}

export function deleteMessages(room: Room, posts: readonly Post[]): void {
  const ids = posts.map(({ id }) => id);
  const { id: channel_id, guild_id } = room.channel;
  const place = { channel_id, ...(guild_id && { guild_id }) };
  room.posts = room.posts.filter((post) => !posts.includes(post));
  if (ids.length === 1) tell(readersOf(room), "MESSAGE_DELETE", { id: ids[0]!, ...place });
  else if (ids.length > 1) tell(readersOf(room), "MESSAGE_DELETE_BULK", { ids, ...place });
  if (posts.some(({ pinned }) => pinned)) tellPins(room);
}

const tellPins = (room: Room) => {
  const last_pin_timestamp = pinsOf(room)[0]?.pinnedAt ?? null;
  room.channel.last_pin_timestamp = last_pin_timestamp;
  tell(readersOf(room), "CHANNEL_PINS_UPDATE", { channel_id: room.channel.id, last_pin_timestamp });
};

/** The newest pin first. */
export const pinsOf = (room: Room): Post[] =>
  room.posts.filter(({ pinned }) => pinned).sort((a, b) => (a.pinnedAt! < b.pinnedAt! ? 1 : -1));

export function pin(room: Room, post: Post, userId: Id): void {
  if (post.pinned) return;
  updateMessage(room, post, { pinned: true, pinnedAt: isoTime() });
  tellPins(room);
  const { id: channel_id, guild_id } = room.channel;
  const message_reference = { type: 0 as const, channel_id, message_id: post.id, ...(guild_id && { guild_id }) };
  sendMessage(room, userId, { type: 6, message_reference });
}

export function unpin(room: Room, post: Post): void {
  if (!post.pinned) return;
  updateMessage(room, post, { pinned: false, pinnedAt: undefined });
  tellPins(room);
}

const isSame = (a: ReactionEmoji, b: ReactionEmoji) => (a.id || b.id ? a.id === b.id : a.name === b.name);

export const reactionOf = (post: Post, emoji: ReactionEmoji) =>
  post.reactions.find((reaction) => isSame(reaction.emoji, emoji));

const reactionPlace = (room: Room, post: Post) => ({ channel_id: room.channel.id, message_id: post.id });

export function react(room: Room, post: Post, user_id: Id, emoji: ReactionEmoji): void {
  const reaction = reactionOf(post, emoji);
  if (reaction?.userIds.includes(user_id)) return;
  if (reaction) reaction.userIds.push(user_id);
  else post.reactions.push({ emoji, userIds: [user_id] });
  tell(readersOf(room), "MESSAGE_REACTION_ADD", { ...reactionPlace(room, post), user_id, emoji });
}

export function unreact(room: Room, post: Post, user_id: Id, emoji: ReactionEmoji): void {
  const reaction = reactionOf(post, emoji);
  if (!reaction?.userIds.includes(user_id)) return;
  reaction.userIds = reaction.userIds.filter((id) => id !== user_id);
  post.reactions = post.reactions.filter(({ userIds }) => userIds.length > 0);
  tell(readersOf(room), "MESSAGE_REACTION_REMOVE", { ...reactionPlace(room, post), user_id, emoji });
}

export function clearReactions(room: Room, post: Post, emoji?: ReactionEmoji): void {
  post.reactions = emoji ? post.reactions.filter((reaction) => !isSame(reaction.emoji, emoji)) : [];
  if (emoji) tell(readersOf(room), "MESSAGE_REACTION_REMOVE_EMOJI", { ...reactionPlace(room, post), emoji });
  else tell(readersOf(room), "MESSAGE_REACTION_REMOVE_ALL", reactionPlace(room, post));
}

export function startTyping(room: Room, userId: Id): void {
  const readers = readersOf(room);
  if ((communityOf(room)?.guild.disabled_operations ?? 0) & 4) return;
  const notice = { channel_id: room.channel.id, user_id: userId };
  tell((reader) => reader !== userId && readers(reader), "TYPING_START", notice);
}
