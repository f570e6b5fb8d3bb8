import * as v from "valibot";
import { DM, GROUP_DM } from "../channels/storedChannels.ts";
import { canReadHistory } from "../guilds/permissions.ts";
import { type Body, parseField } from "../http/request.ts";
import { byId, isNewer } from "../ids.ts";
import { type Account, type StoredChannel, type StoredMessage, state } from "../state.ts";
import { isUserMessage } from "./storedMessages.ts";

const isPrivate = ({ record: channel }: StoredChannel) => channel.type === DM || channel.type === GROUP_DM;

/** The channels that a search covers, by scope. */
const SCOPES: Record<string, (account: Account, channel: StoredChannel) => boolean> = {
  open_dms: ({ openDms }, { record: channel }) => openDms.has(channel.id),
  all_dms: (_, channel) => isPrivate(channel),
  all_guilds: (_, channel) => !isPrivate(channel),
  open_dms_and_all_guilds: ({ openDms }, channel) => !isPrivate(channel) || openDms.has(channel.record.id),
  all: () => true,
};

const wordIn = (input: Body, key: string) => parseField(input, key, v.nullish(v.string())) ?? undefined;

/** Booleans may be sent as text. */
function switchIn(input: Body, key: string): boolean | undefined {
  const value = parseField(input, key, v.nullish(v.union([v.boolean(), v.picklist(["true", "false"])])));
  return value === undefined || value === null ? undefined : String(value) === "true";
}

function channelsFor(account: Account, input: Body): StoredChannel[] {
  const [scope = "", context_channel_id, context_guild_id] = ["scope", "context_channel_id", "context_guild_id"].map(
    (key) => wordIn(input, key),
  );
  const include_nsfw = switchIn(input, "include_nsfw");
  const inContext = (_: Account, { record: channel }: StoredChannel) =>
    context_guild_id ? channel.guild_id === context_guild_id : channel.id === context_channel_id;
  const isInScope = Object.hasOwn(SCOPES, scope) ? SCOPES[scope]! : inContext;
  const me = account.user.id;
  return [...state.channels.values()].filter(
    (channel) =>
      isInScope(account, channel) && canReadHistory(me, channel) && (include_nsfw !== false || !channel.record.nsfw),
  );
}

const LINK = /https?:\/\/[^\s<>]+/g;
const linksOf = ({ content }: StoredMessage) => content.match(LINK) ?? [];
const hasFileOfType = ({ attachments }: StoredMessage, type: string) =>
  attachments.some(({ content_type }) => content_type.startsWith(type));
const extensionOf = (name: string) => name.split(".").at(-1)!.toLowerCase();

const HAS: Record<string, (message: StoredMessage) => boolean> = {
  image: (message) => hasFileOfType(message, "image/"),
  sound: (message) => hasFileOfType(message, "audio/"),
  video: (message) => hasFileOfType(message, "video/"),
  file: ({ attachments }) => attachments.length > 0,
  sticker: ({ stickers }) => stickers.length > 0,
  embed: ({ embeds }) => embeds.length > 0,
  link: (message) => linksOf(message).length > 0,
  snapshot: ({ message_snapshots }) => message_snapshots !== undefined,
};

/** By filter name: the values of a message that the filter compares. The prefix "exclude_" negates a filter. */
const TRAITS: Record<string, (message: StoredMessage) => (string | undefined)[]> = {
  author_id: ({ authorId }) => [authorId],
  author_type: (message) => [message.webhook_id ? "webhook" : state.users.get(message.authorId)?.bot ? "bot" : "user"],
  mentions: ({ mentionIds }) => mentionIds,
  channel_id: ({ channel_id }) => [channel_id],
  has: (message) => Object.keys(HAS).filter((kind) => HAS[kind]!(message)),
  embed_type: ({ embeds }) => embeds.map(({ type }) => (type === "audio" ? "sound" : type)),
  embed_provider: ({ embeds }) => embeds.map(({ provider }) => provider?.name),
  link_hostname: (message) => linksOf(message).map((link) => URL.parse(link)?.hostname),
  attachment_filename: ({ attachments }) => attachments.map(({ filename }) => filename),
  attachment_extension: ({ attachments }) => attachments.map(({ filename }) => extensionOf(filename)),
};

const listIn = (input: Body, name: string): string[] | undefined => {
  const value = parseField(input, name, v.nullish(v.union([v.string(), v.array(v.string())])));
  return value ? [value].flat().map((one) => one.toLowerCase()) : undefined;
};

/** Returns the words and quoted phrases, all of which a message must contain. */
const termsOf = (input: Body): string[] =>
  [...(listIn(input, "content")?.[0] ?? "").matchAll(/"([^"]+)"|[^\s"]+/g)].map(([word, phrase]) => phrase ?? word);

function testsFor(input: Body): ((message: StoredMessage) => boolean)[] {
  const tests: ((message: StoredMessage) => boolean)[] = [];
  for (const term of termsOf(input)) tests.push(({ content }) => content.toLowerCase().includes(term));
  const alternatives = listIn(input, "contents");
  if (alternatives?.length)
    tests.push(({ content }) => alternatives.some((one) => content.toLowerCase().includes(one)));
  for (const key of ["mention_everyone", "pinned"] as const) {
    const wanted = switchIn(input, key);
    if (wanted !== undefined) tests.push((message) => message[key] === wanted);
  }
  const [min_id, max_id] = [wordIn(input, "min_id"), wordIn(input, "max_id")];
  if (min_id) tests.push(({ id }) => isNewer(id, min_id));
  if (max_id) tests.push(({ id }) => isNewer(max_id, id));
  for (const [name, traits] of Object.entries(TRAITS)) {
    const fits = (trait: string, one: string) => (name === "attachment_filename" ? trait.includes(one) : trait === one);
    const overlaps = (message: StoredMessage, requested: string[]) =>
      traits(message).some((trait) => trait !== undefined && requested.some((one) => fits(trait.toLowerCase(), one)));
    const [included, excluded] = [listIn(input, name), listIn(input, `exclude_${name}`)];
    if (included?.length) tests.push((message) => overlaps(message, included));
    if (excluded?.length) tests.push((message) => !overlaps(message, excluded));
  }
  return tests;
}

/** Returns all messages that match, newest first unless `sort_by` or `sort_order` asks for another order. */
export function search(account: Account, input: Body): StoredMessage[] {
  const tests = testsFor(input);
  const found = channelsFor(account, input).flatMap(({ messages }) =>
    messages.filter((message) => isUserMessage(message) && tests.every((test) => test(message))),
  );
  found.sort((a, b) => byId(b.id, a.id));
  if (wordIn(input, "sort_by") === "relevance") {
    // The score is the share of the text that the terms make up.
    const terms = termsOf(input);
    const score = ({ content }: StoredMessage) =>
      terms.reduce((sum, term) => sum + (content.toLowerCase().split(term).length - 1) * term.length, 0) /
      (content.length || 1);
    found.sort((a, b) => score(b) - score(a));
  }
  return wordIn(input, "sort_order") === "asc" ? found.reverse() : found;
}
