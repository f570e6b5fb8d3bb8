import { type Context, Hono } from "hono";
import type { Channel, Id, Overwrite } from "../../src/core/wire.ts";
import { changeChannel, closeChannel, closePrivate, moveChannel, openChannel, removeFromGroup } from "./channels.ts";
import { asker, type Body, bodyOf, communityAsked, nothing, numberIn, roomAsked, textIn } from "../http/request.ts";
import { changesBetween, note } from "../guilds/auditLog.ts";
import { sendMessage } from "../messages/messages.ts";
import { communityOf, demand, may, permissionsIn } from "../guilds/permissions.ts";
import { pictureIn } from "../media/pictures.ts";
import { badField, forbidden, notFound } from "../http/refusal.ts";
import { CATEGORY, GROUP_DM, LINK, TEXT, VOICE } from "./storedChannels.ts";
import type { Community, Room } from "../state.ts";
import { channelView } from "../views.ts";

export const channels = new Hono();

const LOGGED = [
  "name",
  "topic",
  "parent_id",
  "position",
  "nsfw",
  "rate_limit_per_user",
  "user_limit",
  "bitrate",
  "rtc_region",
];

const REGIONS = [
  { id: "local", name: "This machine", emoji: "🏠" },
  { id: "north", name: "North", emoji: "🧊" },
  { id: "south", name: "South", emoji: "🌴" },
];

/** Text channels are named in lower case with hyphens, unless the community likes it otherwise. */
function nameIn(body: Body, type: number, community: Community): string | undefined {
  const name = textIn(body, "name", [1, 100])?.trim();
  if (name === "") throw badField("name", "This can't be empty.");
  if (!name || type !== TEXT || community.guild.features.includes("TEXT_CHANNEL_FLEXIBLE_NAMES")) return name;
  return name.toLowerCase().replace(/\s+/g, "-");
}

function addressIn(body: Body): string | undefined {
  const url = textIn(body, "url", [1, 1024]);
  if (url && !/^https?:$/.test(URL.parse(url)?.protocol ?? "")) throw badField("url", "This isn't a web address.");
  return url;
}

function parentIn(body: Body, { rooms }: Community): Id | null | undefined {
  const id = body.parent_id as Id | null | undefined;
  if (id && rooms.get(id)?.channel.type !== CATEGORY) throw badField("parent_id", "This category doesn't exist.");
  return id;
}

const withoutGaps = <Kind extends object>(fields: Kind): Kind =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Kind;

channels.post("/guilds/:g/channels", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_CHANNELS", community);
  const body = await bodyOf(c);
  const type = Number(body.type ?? TEXT) as Channel["type"];
  if (![TEXT, VOICE, CATEGORY, LINK].includes(type)) throw badField("type", "This kind of channel doesn't exist.");
  const name = nameIn(body, type, community);
  if (!name) throw badField("name", "This can't be empty.");
  const url = addressIn(body);
  if (type === LINK && !url) throw badField("url", "A link needs an address.");
  const measures = {
    bitrate: numberIn(body, "bitrate", [8000, 384_000]),
    user_limit: numberIn(body, "user_limit", [0, 99]),
  };
  const room = openChannel(community, {
    type,
    name,
    ...withoutGaps({ url, parent_id: parentIn(body, community), ...measures }),
  });
  const changes = changesBetween(null, room.channel, LOGGED);
  note(c, community, id, "channelCreated", { target_id: room.channel.id, changes, options: { name } });
  return c.json(channelView(room, id));
});

channels.patch("/guilds/:g/channels", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_CHANNELS", community);
  const moves = (await bodyOf(c)) as unknown as { id: Id; parent_id?: Id | null; preceding_sibling_id?: Id | null }[];
  for (const move of moves) {
    const room = community.rooms.get(move.id);
    if (!room) throw notFound("This channel");
    const parentId = move.parent_id === undefined ? room.channel.parent_id : move.parent_id;
    moveChannel(community, room, parentId, move.preceding_sibling_id ?? null);
  }
  return nothing(c);
});

channels.patch("/channels/:c", async (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const community = communityOf(room);
  const body = await bodyOf(c);
  if (community) changeInCommunity(c, id, community, room, body);
  else await changeGroup(id, room, body);
  return c.json(channelView(room, id));
});

function changeInCommunity(c: Context, userId: Id, community: Community, room: Room, body: Body): void {
  const { rtc_region, permission_overwrites, ...others } = body;
  if (permission_overwrites) demand(userId, "MANAGE_ROLES", room);
  if (rtc_region !== undefined && !may(userId, "MANAGE_CHANNELS", room)) demand(userId, "UPDATE_RTC_REGION", room);
  if (Object.keys(others).length > 0) demand(userId, "MANAGE_CHANNELS", room);
  const before = { ...room.channel };
  const changes = withoutGaps<Partial<Channel>>({
    name: nameIn(body, room.channel.type, community),
    topic: body.topic === null ? null : textIn(body, "topic", [0, 1024]),
    url: addressIn(body),
    parent_id: parentIn(body, community),
    nsfw: body.nsfw as boolean | undefined,
    rate_limit_per_user: numberIn(body, "rate_limit_per_user", [0, 21_600]),
    bitrate: numberIn(body, "bitrate", [8000, 384_000]),
    user_limit: numberIn(body, "user_limit", [0, 99]),
    rtc_region: rtc_region as string | null | undefined,
    permission_overwrites: permission_overwrites
      ? overwritesIn(permission_overwrites, userId, community, room)
      : undefined,
  });
  changeChannel(room, changes);
  const logged = changesBetween(before, room.channel, LOGGED);
  const options = { name: room.channel.name };
  if (logged?.length) note(c, community, userId, "channelChanged", { target_id: before.id, changes: logged, options });
  if (changes.permission_overwrites) noteOverwrites(c, userId, community, before, changes.permission_overwrites);
}

/** Nobody opens to others what he may not do himself. */
function overwritesIn(value: unknown, userId: Id, community: Community, room: Room): Overwrite[] {
  const own = permissionsIn(community, userId, room);
  return (value as Overwrite[]).map(({ id, type, allow, deny }) => {
    const former = room.channel.permission_overwrites?.find((one) => one.id === id);
    if (BigInt(allow) & ~BigInt(former?.allow ?? 0) & ~own) throw forbidden();
    return { id, type, allow: String(BigInt(allow)), deny: String(BigInt(deny)) };
  });
}

function noteOverwrites(
  c: Context,
  userId: Id,
  community: Community,
  before: Partial<Channel>,
  now: Overwrite[],
): void {
  const old = before.permission_overwrites ?? [];
  const options = { channel_id: before.id };
  for (const target_id of new Set([...old, ...now].map(({ id }) => id))) {
    const [was, is] = [old, now].map((list) => list.find(({ id }) => id === target_id) ?? null);
    const changes = changesBetween(was!, is!, ["allow", "deny"]);
    const action = was ? (is ? "overwriteChanged" : "overwriteDeleted") : "overwriteCreated";
    if (changes?.length || !was || !is) note(c, community, userId, action, { target_id, changes, options });
  }
}

async function changeGroup(userId: Id, room: Room, body: Body): Promise<void> {
  const { type, owner_id, id } = room.channel;
  if (type !== GROUP_DM) throw forbidden();
  if (body.owner_id !== undefined && owner_id !== userId) throw forbidden();
  const name = body.name === null ? null : textIn(body, "name", [0, 100])?.trim();
  const icon = await pictureIn(body, "icon", `icons/${id}`, false);
  const nicks = Object.entries({ ...room.channel.nicks, ...(body.nicks as Record<Id, string | null>) });
  changeChannel(room, {
    ...(name !== undefined && { name: name || undefined }),
    ...(icon !== undefined && { icon: icon?.hash ?? null }),
    ...(body.owner_id !== undefined && { owner_id: body.owner_id as Id }),
    ...(body.nicks !== undefined && {
      nicks: Object.fromEntries(nicks.filter(([, nick]) => nick)) as Record<Id, string>,
    }),
  });
  if (name !== undefined) sendMessage(room, userId, { type: 4, content: name ?? "" });
  if (icon !== undefined) sendMessage(room, userId, { type: 5 });
}

channels.delete("/channels/:c", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const community = communityOf(room);
  if (community) {
    demand(id, "MANAGE_CHANNELS", room);
    closeChannel(community, room);
    const changes = changesBetween(room.channel, null, LOGGED);
    const options = { name: room.channel.name };
    note(c, community, id, "channelDeleted", { target_id: room.channel.id, changes, options });
  } else if (room.channel.type === GROUP_DM) removeFromGroup(room, id, id, c.req.query("silent") === "true");
  else closePrivate(room, id);
  return nothing(c);
});

channels.get("/channels/:c/rtc-regions", (c) => {
  roomAsked(c, asker(c).user.id);
  return c.json(REGIONS);
});
