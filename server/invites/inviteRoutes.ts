import { type Context, Hono } from "hono";
import type { Id } from "../../src/core/wire.ts";
import { accept } from "./acceptInvite.ts";
import { asker, bodyOf, communityAsked, nothing, numberIn, roomAsked } from "../http/request.ts";
import { addInvite, findInvite, invitesTo, inviteView, type StoredInvite } from "./invites.ts";
import { changesBetween, note } from "../guilds/auditLog.ts";
import { communityOf, demand, may } from "../guilds/permissions.ts";
import { forbidden, Refusal } from "../http/refusal.ts";
import { GROUP_DM } from "../channels/storedChannels.ts";
import { type Community, type Room, state } from "../state.ts";
import { tell } from "../gateway/broadcast.ts";

export const invites = new Hono();

const WEEK = 604_800;
const _MAX_MEMBERS = 250_000;
const LOGGED = ["code", "max_uses", "max_age", "uses", "temporary"];

const unknown = () => new Refusal(404, "UNKNOWN_INVITE", "This invite is invalid or has expired.");

/** Managers hear of every invite, the others of their own. */
const keepersOf =
  (community: Community, { inviterId }: StoredInvite) =>
  (reader: Id) =>
    reader === inviterId || may(reader, "MANAGE_GUILD", community) || may(reader, "MANAGE_CHANNELS", community);

invites.get("/invites/:code", (c) => {
  const invite = findInvite(c.req.param("code"));
  if (!invite) throw unknown();
  return c.json(inviteView(invite));
});

invites.post("/invites/:code", (c) => {
  const invite = findInvite(c.req.param("code"));
  if (!invite) throw unknown();
  accept(asker(c), invite);
  return c.json(inviteView(invite));
});

invites.delete("/invites/:code", (c) => {
  const { id } = asker(c).user;
  const invite = state.invites.get(c.req.param("code"));
  if (!invite) throw unknown();
  const room = state.rooms.get(invite.roomId)!;
  const community = communityOf(room);
  const { code } = invite;
  if (!(community ? keepersOf(community, invite)(id) : room.people.includes(id))) throw forbidden();
  state.invites.delete(code);
  if (community) {
    const { id: channel_id } = room.channel;
    tell(keepersOf(community, invite), "INVITE_DELETE", { code, guild_id: community.guild.id, channel_id });
    note(c, community, id, "inviteDeleted", { target_id: code, changes: changesBetween(invite, null, LOGGED) });
  }
  return nothing(c);
});

invites.post("/channels/:c/invites", async (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const community = communityOf(room);
  if (community) demand(id, "CREATE_INSTANT_INVITE", room);
  else if (room.channel.type !== GROUP_DM) throw forbidden();
  const body = await bodyOf(c);
  const { invite, isNew } = addInvite(room, id, {
    max_age: numberIn(body, "max_age", [0, 365 * 86_400]) ?? WEEK,
    max_uses: numberIn(body, "max_uses", [0, 1000]) ?? 0,
    temporary: body.temporary === true,
  });
  if (isNew && community) {
    tell(keepersOf(community, invite), "INVITE_CREATE", inviteView(invite));
    const options = { channel_id: room.channel.id };
    note(c, community, id, "inviteCreated", {
      target_id: invite.code,
      changes: changesBetween(null, invite, LOGGED),
      options,
    });
  }
  return c.json(inviteView(invite));
});

const shown = (c: Context, list: StoredInvite[], community: Community | undefined, reader: Id) =>
  c.json(list.filter((invite) => !community || keepersOf(community, invite)(reader)).map(inviteView));

invites.get("/channels/:c/invites", (c) => {
  const { id } = asker(c).user;
  const room: Room = roomAsked(c, id);
  const here = [...state.invites.keys()].map(findInvite).filter((invite) => invite?.roomId === room.channel.id);
  return shown(c, here as StoredInvite[], communityOf(room), id);
});

invites.get("/guilds/:g/invites", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  return shown(c, invitesTo(community), community, id);
});
