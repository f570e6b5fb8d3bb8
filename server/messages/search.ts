import type { Id, Message } from "../../src/core/wire.ts";
import type { Body } from "../http/request.ts";
import { byId, isNewer } from "../ids.ts";
import { canSee, may } from "../guilds/permissions.ts";
import { DM, GROUP_DM } from "../channels/storedChannels.ts";
import { type Account, type Post, type Room, state } from "../state.ts";

const isPrivate = ({ channel }: Room) => channel.type === DM || channel.type === GROUP_DM;

/** Where a search looks, by its scope. */
const SCOPES: Record<string, (account: Account, room: Room) => boolean> = {
  open_dms: ({ openDms }, { channel }) => openDms.has(channel.id),
  all_dms: (_, room) => isPrivate(room),
  all_guilds: (_, room) => !isPrivate(room),
  open_dms_and_all_guilds: ({ openDms }, room) => !isPrivate(room) || openDms.has(room.channel.id),
  all: () => true,
};

function roomsFor(account: Account, { scope, context_channel_id, context_guild_id, include_nsfw }: Body): Room[] {
  const inContext = (_: Account, { channel }: Room) =>
    context_guild_id ? channel.guild_id === context_guild_id : channel.id === context_channel_id;
  const isInScope = SCOPES[String(scope)] ?? inContext;
  const me = account.user.id;
  return [...state.rooms.values()].filter(
    (room) =>
      isInScope(account, room) &&
      canSee(me, room) &&
      may(me, "READ_MESSAGE_HISTORY", room) &&
      (include_nsfw !== false || !room.channel.nsfw),
  );
}

const LINK = /https?:\/\/[^\s<>]+/g;
const linksOf = ({ content }: Post) => content.match(LINK) ?? [];
const filesOf = ({ attachments }: Post, type: string) =>
  attachments.some(({ content_type }) => content_type.startsWith(type));
const extensionOf = (name: string) => name.split(".").at(-1)!.toLowerCase();

const HAS: Record<string, (post: Post) => boolean> = {
  image: (post) => filesOf(post, "image/"),
  sound: (post) => filesOf(post, "audio/"),
  video: (post) => filesOf(post, "video/"),
  file: ({ attachments }) => attachments.length > 0,
  sticker: ({ stickers }) => stickers.length > 0,
  embed: ({ embeds }) => embeds.length > 0,
  link: (post) => linksOf(post).length > 0,
  snapshot: ({ message_snapshots }) => message_snapshots !== undefined,
};

/** What a message offers to each list of a search; "exclude_" before the name turns the question round. */
const TRAITS: Record<string, (post: Post) => (string | undefined)[]> = {
  author_id: ({ authorId }) => [authorId],
  author_type: (post) => [post.webhook_id ? "webhook" : state.users.get(post.authorId)?.bot ? "bot" : "user"],
  mentions: ({ mentionIds }) => mentionIds,
  channel_id: ({ channel_id }) => [channel_id],
  has: (post) => Object.keys(HAS).filter((kind) => HAS[kind]!(post)),
  embed_type: ({ embeds }) => embeds.map(({ type }) => (type === "audio" ? "sound" : type)),
  embed_provider: ({ embeds }) => embeds.map(({ provider }) => provider?.name),
  link_hostname: (post) => linksOf(post).map((link) => URL.parse(link)?.hostname),
  attachment_filename: ({ attachments }) => attachments.map(({ filename }) => filename),
  attachment_extension: ({ attachments }) => attachments.map(({ filename }) => extensionOf(filename)),
};

const listIn = (wish: Body, name: string): string[] | undefined => {
  const value = wish[name];
  if (value === undefined || value === null) return undefined;
  return (Array.isArray(value) ? value : [value]).map((one) => String(one).toLowerCase());
};

function testsFor(wish: Body): ((post: Post) => boolean)[] {
  const tests: ((post: Post) => boolean)[] = [];
  const words = [...(listIn(wish, "contents") ?? []), ...(wish.content ? [String(wish.content).toLowerCase()] : [])];
  if (words.length > 0) tests.push(({ content }) => words.some((word) => content.toLowerCase().includes(word)));
  for (const key of ["mention_everyone", "pinned"] as const)
    if (wish[key] !== undefined) tests.push((post) => post[key] === (String(wish[key]) === "true"));
  const { min_id, max_id } = wish as Record<string, Id | undefined>;
  if (min_id) tests.push(({ id }) => isNewer(id, min_id));
  if (max_id) tests.push(({ id }) => isNewer(max_id, id));
  for (const [name, traits] of Object.entries(TRAITS)) {
    const overlaps = (post: Post, wished: string[]) =>
      traits(post).some((trait) => trait !== undefined && wished.includes(trait.toLowerCase()));
    const [included, excluded] = [listIn(wish, name), listIn(wish, `exclude_${name}`)];
    if (included?.length) tests.push((post) => overlaps(post, included));
    if (excluded?.length) tests.push((post) => !overlaps(post, excluded));
  }
  return tests;
}

const SYSTEM_TYPES: Message["type"][] = [1, 2, 3, 4, 5, 6, 7];

/** All messages that fit, the newest first unless asked otherwise. */
export function search(account: Account, wish: Body): Post[] {
  const tests = testsFor(wish);
  const found = roomsFor(account, wish).flatMap(({ posts }) =>
    posts.filter((post) => !SYSTEM_TYPES.includes(post.type) && tests.every((test) => test(post))),
  );
  found.sort((a, b) => byId(b.id, a.id));
  return wish.sort_order === "asc" ? found.reverse() : found;
}
