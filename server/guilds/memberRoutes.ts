import { type Context, Hono } from "hono";
import type { Id } from "../../src/core/wire.ts";
import { asker, type Body, bodyOf, communityAsked, nothing, numberIn, textIn } from "../http/request.ts";
import { isoTime, timeOf } from "../ids.ts";
import { changesBetween, note } from "./auditLog.ts";
import { leave, updateMember } from "./members.ts";
import { deleteMessages } from "../messages/messages.ts";
import { demand, may } from "./permissions.ts";
import { pictureIn } from "../media/pictures.ts";
import { badField, forbidden, notFound } from "../http/refusal.ts";
import { demandRank, highestRole } from "./rules.ts";
import { type Community, type Membership, state } from "../state.ts";
import { tell } from "../gateway/broadcast.ts";
import { memberView, userView } from "../views.ts";
import { leaveVoice, moveVoice, placeVoice } from "../voice/voice.ts";

export const members = new Hono();

const DAY = 86_400_000;
const LOGGED = ["nick", "mute", "deaf", "avatar_hash", "banner_hash", "bio", "pronouns", "accent_color"];

const memberAsked = (c: Context, community: Community): Id => {
  const id = c.req.param("u") ?? "";
  if (!community.members.has(id)) throw notFound("This member");
  return id;
};

/** Changes a member, tells of it and writes it into the log. */
function change(c: Context, community: Community, actor: Id, target_id: Id, changes: Partial<Membership>): Response {
  const logged = (member: Membership) => ({ ...member, avatar_hash: member.avatar, banner_hash: member.banner });
  const before = logged(community.members.get(target_id)!);
  updateMember(community, target_id, changes);
  const after = logged(community.members.get(target_id)!);
  const entries = changesBetween(before, after, [...LOGGED, "communication_disabled_until"]);
  if (entries?.length) note(c, community, actor, "member", { target_id, changes: entries });
  return c.json(memberView(community, target_id));
}

const nickIn = (body: Body) => (body.nick === null ? null : textIn(body, "nick", [0, 32])?.trim() || null);

members.patch("/guilds/:g/members/@me", async (c) => {
  const { id, premium_type } = asker(c).user;
  const community = communityAsked(c, id);
  const body = await bodyOf(c);
  const changes: Partial<Membership> = {};
  if (body.nick !== undefined) {
    changes.nick = nickIn(body);
    if (changes.nick !== community.members.get(id)!.nick) demand(id, "CHANGE_NICKNAME", community);
  }
  const lengths = { bio: premium_type ? 320 : 160, pronouns: 40 } as const;
  for (const key of ["bio", "pronouns"] as const)
    if (body[key] !== undefined)
      changes[key] = body[key] === null ? null : textIn(body, key, [0, lengths[key]])?.trim() || null;
  if (body.accent_color !== undefined) changes.accent_color = body.accent_color as number | null;
  if (body.profile_flags !== undefined) changes.profile_flags = Number(body.profile_flags ?? 0);
  for (const [key, folder] of [
    ["avatar", "avatars"],
    ["banner", "banners"],
  ] as const) {
    const picture = await pictureIn(body, key, `guilds/${community.guild.id}/users/${id}/${folder}`, true);
    if (picture && !premium_type) throw badField(key, "Pictures for one community need a premium account.");
    if (picture !== undefined) changes[key] = picture?.hash ?? null;
  }
  return change(c, community, id, id, changes);
});

members.patch("/guilds/:g/members/:u", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  const target = memberAsked(c, community);
  const body = await bodyOf(c);
  const changes: Partial<Membership> = {};
  if (body.nick !== undefined) {
    demand(id, target === id ? "CHANGE_NICKNAME" : "MANAGE_NICKNAMES", community);
    if (target !== id) demandRank(community, id, target);
    changes.nick = nickIn(body);
  }
  if (body.communication_disabled_until !== undefined) {
    const until = body.communication_disabled_until as string | null;
    demand(id, "MODERATE_MEMBERS", community);
    demandRank(community, id, target);
    if (until && may(target, "MODERATE_MEMBERS", community)) throw forbidden();
    if (until && !(Date.parse(until) < Date.now() + 365 * DAY))
      throw badField("communication_disabled_until", "A timeout lasts at most a year.");
    changes.communication_disabled_until = until;
  }
  if (typeof body.mute === "boolean") {
    demand(id, "MUTE_MEMBERS", community);
    changes.mute = body.mute;
  }
  if (typeof body.deaf === "boolean") {
    demand(id, "DEAFEN_MEMBERS", community);
    changes.deaf = body.deaf;
  }
  if (body.channel_id !== undefined) relocate(c, community, id, target, body);
  const answer = change(c, community, id, target, changes);
  const { mute, deaf } = community.members.get(target)!;
  if (changes.mute !== undefined || changes.deaf !== undefined)
    for (const voice of voicesOf(community, target)) placeVoice({ ...voice, mute, deaf });
  return answer;
});

const voicesOf = ({ guild }: Community, userId: Id) =>
  [...state.voice.values()].filter((voice) => voice.user_id === userId && voice.guild_id === guild.id);

/** Moves somebody to another voice channel, or puts him out. */
function relocate(c: Context, community: Community, actor: Id, target_id: Id, body: Body): void {
  demand(actor, "MOVE_MEMBERS", community);
  const room = community.rooms.get(String(body.channel_id));
  if (body.channel_id !== null && !room) throw badField("channel_id", "This channel doesn't exist.");
  const wished = voicesOf(community, target_id).filter(
    ({ connection_id }) => !body.connection_id || connection_id === body.connection_id,
  );
  for (const voice of wished) room ? moveVoice(voice, room) : leaveVoice(voice);
  const options = room && { options: { channel_id: room.channel.id } };
  note(c, community, actor, room ? "memberMoved" : "memberDisconnected", { target_id, ...options });
}

members.delete("/guilds/:g/members/:u", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  const target_id = memberAsked(c, community);
  demand(id, "KICK_MEMBERS", community);
  demandRank(community, id, target_id);
  leave(community, target_id);
  note(c, community, id, "kick", { target_id });
  return nothing(c);
});

members.on(["PUT", "DELETE"], "/guilds/:g/members/:u/roles/:r", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  const target_id = memberAsked(c, community);
  const role = community.roles.get(c.req.param("r"));
  demand(id, "MANAGE_ROLES", community);
  if (!role || role.id === community.guild.id) throw notFound("This role");
  if (role.position >= highestRole(community, id)) throw forbidden();
  const others = community.members.get(target_id)!.roles.filter((one) => one !== role.id);
  const isAdded = c.req.method === "PUT";
  updateMember(community, target_id, { roles: isAdded ? [...others, role.id] : others });
  const named = [{ id: role.id, name: role.name }];
  const changes = [isAdded ? { key: "$add", new_value: named } : { key: "$remove", old_value: named }];
  note(c, community, id, "memberRoles", { target_id, changes });
  return nothing(c);
});

// ---- bans

members.get("/guilds/:g/bans", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "BAN_MEMBERS", community);
  return c.json([...community.bans.values()]);
});

const bannersOf = (community: Community) => (reader: Id) => may(reader, "BAN_MEMBERS", community);

members.put("/guilds/:g/bans/:u", async (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  const target_id = c.req.param("u");
  demand(id, "BAN_MEMBERS", community);
  if (!state.users.has(target_id)) throw notFound("This person");
  if (target_id === id) throw forbidden();
  demandRank(community, id, target_id);
  const body = await bodyOf(c);
  const reason = body.reason === null ? null : (textIn(body, "reason", [0, 512]) ?? null);
  const days = numberIn(body, "delete_message_days", [0, 7]) ?? 0;
  const seconds = numberIn(body, "ban_duration_seconds", [0, 10 * 365 * 86_400]) ?? 0;
  const user = userView(target_id);
  const expires_at = seconds ? isoTime(Date.now() + seconds * 1000) : undefined;
  const ban = { user, reason, moderator_id: id, banned_at: isoTime(), ...(expires_at && { expires_at }) };
  community.bans.set(target_id, ban);
  if (community.members.has(target_id)) leave(community, target_id);
  tell(bannersOf(community), "GUILD_BAN_ADD", { guild_id: community.guild.id, user });
  const since = Date.now() - days * DAY;
  for (const room of days ? community.rooms.values() : [])
    deleteMessages(
      room,
      room.posts.filter((post) => post.authorId === target_id && timeOf(post.id) > since),
    );
  const changes = changesBetween(null, { reason, expires_at }, ["reason", "expires_at"]);
  note(c, community, id, "ban", { target_id, changes });
  return nothing(c);
});

members.delete("/guilds/:g/bans/:u", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  const target_id = c.req.param("u");
  demand(id, "BAN_MEMBERS", community);
  if (!community.bans.delete(target_id)) throw notFound("This ban");
  tell(bannersOf(community), "GUILD_BAN_REMOVE", { guild_id: community.guild.id, user: userView(target_id) });
  note(c, community, id, "unban", { target_id });
  return nothing(c);
});
