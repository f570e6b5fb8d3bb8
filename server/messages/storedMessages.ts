import type { Id } from "../../src/core/wire.ts";
import { isNewer, isoTime, newId, timeOf } from "../ids.ts";
import type { Post, Room } from "../state.ts";

/** Where a message stands, or would stand, in its channel. */
export function placeOf(room: Room, id: Id): number {
  let low = 0;
  let high = room.posts.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (isNewer(id, room.posts[middle]!.id)) low = middle + 1;
    else high = middle;
  }
  return low;
}

export function findPost(room: Room, id: Id | undefined): Post | undefined {
  const post = id && room.posts[placeOf(room, id)];
  return post && post.id === id ? post : undefined;
}

export function addPost(room: Room, authorId: Id, post: Partial<Post>): Post {
  const id = post.id ?? newId();
  const added: Post = {
    id,
    channel_id: room.channel.id,
    ...(room.channel.guild_id && { guild_id: room.channel.guild_id }),
    authorId,
    type: 0,
    flags: 0,
    pinned: false,
    tts: false,
    content: "",
    timestamp: isoTime(timeOf(id)),
    edited_timestamp: null,
    mention_everyone: false,
    mentionIds: [],
    mention_roles: [],
    attachments: [],
    embeds: [],
    stickers: [],
    reactions: [],
    ...post,
  };
  room.posts.splice(placeOf(room, id), 0, added);
  room.channel.last_message_id = room.posts.at(-1)!.id;
  return added;
}

/** Whom a text names. */
export function mentionsIn(content: string): Pick<Post, "mentionIds" | "mention_roles" | "mention_everyone"> {
  const ids = (pattern: RegExp) => [...new Set(Array.from(content.matchAll(pattern), ([, id]) => id!))];
  return {
    mentionIds: ids(/<@!?(\d+)>/g),
    mention_roles: ids(/<@&(\d+)>/g),
    mention_everyone: /@(everyone|here)\b/.test(content),
  };
}

interface Slice {
  limit: number;
  before?: Id;
  after?: Id;
  around?: Id;
}

/** A page of the history, newest first. */
export function history(room: Room, { limit, before, after, around }: Slice): Post[] {
  const { posts } = room;
  let start = posts.length - limit;
  if (around) start = placeOf(room, around) - (limit >> 1);
  else if (after) start = placeOf(room, after) + (findPost(room, after) ? 1 : 0);
  else if (before) start = placeOf(room, before) - limit;
  const end = start + limit;
  return posts.slice(Math.max(start, 0), Math.max(end, 0)).reverse();
}
