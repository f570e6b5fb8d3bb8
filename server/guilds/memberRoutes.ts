import { type Context, Hono } from "hono";
import * as v from "valibot";
import type { Id } from "../../src/core/wire/common.ts";
import { VOICE } from "../channels/storedChannels.ts";
import { broadcast } from "../gateway/broadcast.ts";
import { badField, forbidden, notFound } from "../http/refusal.ts";
import {
  type Body,
  bioIn,
  bodyOf,
  currentAccount,
  flagIn,
  noContent,
  numberIn,
  parseField,
  requestedGuild,
  textIn,
} from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { isoTime, timeOf } from "../ids.ts";
import { pictureIn } from "../media/pictures.ts";
import { deleteMessages } from "../messages/messages.ts";
import { type Membership, type StoredGuild, state } from "../state.ts";
import { memberView, userView } from "../views.ts";
import { leaveVoice, mayEnter, moveVoice, setVoiceState } from "../voice/voice.ts";
import { addAuditEntry, changesBetween } from "./auditLog.ts";
import { leave, updateMember } from "./members.ts";
import { demand, may } from "./permissions.ts";
import { demandRank, highestRole, isInForce } from "./rules.ts";

export const members = new Hono();

const DAY = 86_400_000;
const CLOCK_SKEW = 60_000;
const LOGGED = ["nick", "mute", "deaf", "avatar_hash", "banner_hash", "bio", "pronouns", "accent_color"];

const requestedMember = (c: Context, guild: StoredGuild): Id => {
  const id = c.req.param("u") ?? "";
  if (!guild.members.has(id)) throw notFound("This member");
  return id;
};

/** Updates a member, broadcasts the change and adds an audit log entry. */
function change(
  c: Context,
  guild: StoredGuild,
  actor: Id,
  target_id: Id,
  changes: Partial<Membership>,
  reason?: string,
): Response {
  const logged = (member: Membership) => ({ ...member, avatar_hash: member.avatar, banner_hash: member.banner });
  const before = logged(guild.members.get(target_id)!);
  updateMember(guild, target_id, changes);
  const after = logged(guild.members.get(target_id)!);
  const entries = changesBetween(before, after, [...LOGGED, "communication_disabled_until"]);
  if (entries?.length)
    addAuditEntry(c, guild, actor, "member", { target_id, changes: entries, ...(reason && { reason }) });
  return c.json(memberView(guild, target_id));
}

const nickIn = (body: Body) => (body.nick === null ? null : textIn(body, "nick", [0, 32])?.trim() || null);

members.patch("/guilds/:g/members/@me", async (c) => {
  const { id, premium_type } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const body = await bodyOf(c);
  const changes: Partial<Membership> = {};
  if (body.nick !== undefined) {
    changes.nick = nickIn(body);
    if (changes.nick !== guild.members.get(id)!.nick) demand(id, "CHANGE_NICKNAME", guild);
  }
  if (body.bio !== undefined) changes.bio = bioIn(body, premium_type > 0);
  if (body.pronouns !== undefined) changes.pronouns = textIn(body, "pronouns", [0, 40])?.trim() || null;
  if (body.accent_color !== undefined) changes.accent_color = parseField(body, "accent_color", v.nullable(field.color));
  if (body.profile_flags !== undefined)
    changes.profile_flags = parseField(body, "profile_flags", v.nullish(field.integer(0, 3), 0));
  for (const [key, folder] of [
    ["avatar", "avatars"],
    ["banner", "banners"],
  ] as const) {
    const picture = await pictureIn(body, key, `guilds/${guild.record.id}/users/${id}/${folder}`, true);
    if (picture && !premium_type) throw badField(key, "Pictures for one community need a premium account.");
    if (picture !== undefined) changes[key] = picture?.hash ?? null;
  }
  return change(c, guild, id, id, changes);
});

members.patch("/guilds/:g/members/:u", async (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const target = requestedMember(c, guild);
  const body = await bodyOf(c);
  const changes: Partial<Membership> = {};
  if (body.nick !== undefined) {
    demand(id, target === id ? "CHANGE_NICKNAME" : "MANAGE_NICKNAMES", guild);
    if (target !== id) demandRank(guild, id, target);
    changes.nick = nickIn(body);
  }
  if (body.communication_disabled_until !== undefined) {
    const until = parseField(body, "communication_disabled_until", v.nullable(field.time));
    demand(id, "MODERATE_MEMBERS", guild);
    demandRank(guild, id, target);
    if (until && may(target, "MODERATE_MEMBERS", guild)) throw forbidden();
    if (until && !(Date.parse(until) < Date.now() + 365 * DAY + CLOCK_SKEW))
      throw badField("communication_disabled_until", "A timeout lasts at most a year.");
    changes.communication_disabled_until = until;
  }
  for (const [key, permission] of [
    ["mute", "MUTE_MEMBERS"],
    ["deaf", "DEAFEN_MEMBERS"],
  ] as const) {
    const isOn = flagIn(body, key);
    if (isOn === undefined) continue;
    demand(id, permission, guild);
    changes[key] = isOn;
  }
  const reason = parseField(body, "timeout_reason", v.nullish(field.text(0, 512))) ?? undefined;
  if (body.channel_id !== undefined) relocate(c, guild, id, target, body);
  const answer = change(c, guild, id, target, changes, reason);
  const { mute, deaf } = guild.members.get(target)!;
  if (changes.mute !== undefined || changes.deaf !== undefined)
    for (const voice of voicesOf(guild, target)) setVoiceState({ ...voice, mute, deaf });
  return answer;
});

const voicesOf = ({ record: guild }: StoredGuild, userId: Id) =>
  [...state.voice.values()].filter((voice) => voice.user_id === userId && voice.guild_id === guild.id);

/** Moves a member to another voice channel, or disconnects them. */
function relocate(c: Context, guild: StoredGuild, actor: Id, target_id: Id, body: Body): void {
  demand(actor, "MOVE_MEMBERS", guild);
  const channel = guild.channels.get(String(body.channel_id));
  if (body.channel_id !== null && channel?.record.type !== VOICE)
    throw badField("channel_id", "This channel doesn't exist.");
  if (channel && !mayEnter(target_id, channel)) throw forbidden();
  const only = parseField(body, "connection_id", v.nullish(v.string()));
  const requested = voicesOf(guild, target_id).filter(({ connection_id }) => !only || connection_id === only);
  for (const voice of requested) channel ? moveVoice(voice, channel) : leaveVoice(voice);
  const options = channel && { options: { channel_id: channel.record.id } };
  addAuditEntry(c, guild, actor, channel ? "memberMoved" : "memberDisconnected", { target_id, ...options });
}

members.delete("/guilds/:g/members/:u", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const target_id = requestedMember(c, guild);
  demand(id, "KICK_MEMBERS", guild);
  demandRank(guild, id, target_id);
  leave(guild, target_id);
  addAuditEntry(c, guild, id, "kick", { target_id });
  return noContent(c);
});

members.on(["PUT", "DELETE"], "/guilds/:g/members/:u/roles/:r", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const target_id = requestedMember(c, guild);
  const role = guild.roles.get(c.req.param("r"));
  demand(id, "MANAGE_ROLES", guild);
  if (!role || role.id === guild.record.id) throw notFound("This role");
  if (role.position >= highestRole(guild, id)) throw forbidden();
  const others = guild.members.get(target_id)!.roles.filter((one) => one !== role.id);
  const isAdded = c.req.method === "PUT";
  updateMember(guild, target_id, { roles: isAdded ? [...others, role.id] : others });
  const changes = [isAdded ? { key: "$add", new_value: [role.id] } : { key: "$remove", old_value: [role.id] }];
  addAuditEntry(c, guild, id, "memberRoles", { target_id, changes });
  return noContent(c);
});

// ---- bans

members.get("/guilds/:g/bans", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "BAN_MEMBERS", guild);
  return c.json([...guild.bans.values()].filter(isInForce));
});

const banAudience = (guild: StoredGuild) => (reader: Id) => may(reader, "BAN_MEMBERS", guild);

members.put("/guilds/:g/bans/:u", async (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const target_id = c.req.param("u");
  demand(id, "BAN_MEMBERS", guild);
  if (!state.users.has(target_id)) throw notFound("This person");
  if (target_id === id) throw forbidden();
  demandRank(guild, id, target_id);
  const body = await bodyOf(c);
  const reason = body.reason === null ? null : (textIn(body, "reason", [0, 512]) ?? null);
  const days = numberIn(body, "delete_message_days", [0, 7]) ?? 0;
  const seconds = numberIn(body, "ban_duration_seconds", [0, 10 * 365 * 86_400]) ?? 0;
  const user = userView(target_id);
  const expires_at = seconds ? isoTime(Date.now() + seconds * 1000) : undefined;
  const ban = { user, reason, moderator_id: id, banned_at: isoTime(), ...(expires_at && { expires_at }) };
  guild.bans.set(target_id, ban);
  if (guild.members.has(target_id)) leave(guild, target_id);
  broadcast(banAudience(guild), "GUILD_BAN_ADD", { guild_id: guild.record.id, user });
  const since = Date.now() - days * DAY;
  for (const channel of days ? guild.channels.values() : []) {
    const messages = channel.messages.filter((message) => message.authorId === target_id && timeOf(message.id) > since);
    if (messages.length === 0) continue;
    deleteMessages(channel, messages);
    const options = { channel_id: channel.record.id, count: messages.length };
    addAuditEntry(c, guild, id, "messagesDeleted", { target_id, options });
  }
  const changes = changesBetween(null, { reason, expires_at }, ["reason", "expires_at"]);
  addAuditEntry(c, guild, id, "ban", { target_id, changes });
  return noContent(c);
});

members.delete("/guilds/:g/bans/:u", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  const target_id = c.req.param("u");
  demand(id, "BAN_MEMBERS", guild);
  if (!guild.bans.delete(target_id)) throw notFound("This ban");
  broadcast(banAudience(guild), "GUILD_BAN_REMOVE", { guild_id: guild.record.id, user: userView(target_id) });
  addAuditEntry(c, guild, id, "unban", { target_id });
  return noContent(c);
});
