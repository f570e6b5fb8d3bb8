import { runInAction, when } from "mobx";
import type { signIn } from "@/app/testing";
import type { GatewayEvents } from "@/core/wire/events";
import { normalizeEvent } from "@/core/wire/normalize/events";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { readyFor } from "../../../server/gateway/ready.ts";
import { state } from "../../../server/state.ts";
import { eventTable } from "./table";

type EventName = keyof GatewayEvents;

/** Passes an event to its listeners as the connection does, but doesn't catch their errors. */
export function applyEvent(name: EventName, raw: unknown): void {
  const data = normalizeEvent(name, JSON.parse(JSON.stringify({ raw })).raw);
  if (data) runInAction(() => eventTable[name]?.map((listener) => listener(data as never)));
}

/** Lets the world's three users act, and returns one sample of each event. */
export async function collectEventSamples(world: Awaited<ReturnType<typeof signIn>>) {
  const { platform, me, others, guildId, channelId } = world;
  const [ben, cleo] = others as [typeof me, typeof me];
  platform.setSparse(me.id, false);
  MessageStore.open(channelId);
  MemberSidebarStore.subscribeToChannel(guildId, channelId, [[0, 9]]);
  await GuildMemberStore.ensureMembersLoaded(guildId, [ben.id]);

  const [guild, channel] = [`/guilds/${guildId}`, `/channels/${channelId}`];
  const { id } = await ben.request("POST", `${channel}/messages`, { content: `<@${me.id}>` });
  const role = await me.request("POST", `${guild}/roles`, { name: "role" });
  const extra = await me.request("POST", `${guild}/channels`, { name: "extra" });
  const steps: [typeof me, string, string, object?][] = [
    [
      me,
      "POST",
      `${channel}/messages`,
      { content: "Hi", message_reference: { channel_id: channelId, message_id: id } },
    ],
    [ben, "POST", `${channel}/typing`],
    [ben, "PUT", `${channel}/messages/${id}/reactions/👋/@me`],
    [ben, "DELETE", `${channel}/messages/${id}/reactions/👋/@me`],
    [me, "PUT", `${channel}/pins/${id}`],
    [me, "POST", `${channel}/messages/${id}/ack`, { manual: true }],
    [me, "POST", "/users/@me/saved-messages", { channel_id: channelId, message_id: id }],
    [me, "PATCH", guild, { name: "Renamed" }],
    [me, "PATCH", `${guild}/roles/${role.id}`, { permissions: "8" }],
    [me, "PUT", `${guild}/members/${ben.id}/roles/${role.id}`],
    [me, "PATCH", channel, { permission_overwrites: [{ id: role.id, type: 0, allow: "1024", deny: "0" }] }],
    [me, "DELETE", `/channels/${extra.id}`],
    [me, "PATCH", "/users/@me", { global_name: "Ada" }],
    [me, "PATCH", "/users/@me/settings", { custom_status: { text: "Out" } }],
    [me, "PATCH", `/users/@me${guild}/settings`, { channel_overrides: { [channelId]: { muted: true } } }],
    [me, "POST", "/users/@me/channels", { recipient_id: ben.id }],
    [ben, "POST", `/users/@me/relationships/${me.id}`],
    [cleo, "DELETE", `/users/@me${guild}`],
    [me, "POST", `${channel}/invites`, {}],
    [me, "POST", `${channel}/webhooks`, { name: "hook" }],
    [me, "POST", "/guilds", { name: "Second" }],
  ];
  for (const [who, method, path, body] of steps) await who.request(method, path, body);
  await when(() => GuildStore.getGuilds().length === 2);

  const session = [...state.sessions.values()].find(({ login }) => login.userId === me.id)!;
  const samples = new Map<EventName, unknown>();
  for (const { t, d } of session.sent.map(({ text }) => JSON.parse(text))) if (!samples.has(t)) samples.set(t, d);
  samples.set("READY", readyFor(session));

  // Events that are laborious to cause are written by hand.
  const ids = { guild_id: guildId, channel_id: channelId, user_id: ben.id, message_id: id };
  const user = { id: ben.id, username: "ben" };
  const reaction = { ...ids, emoji: { name: "👋" } };
  const voiceState = { ...ids, connection_id: "a", self_stream: true, viewer_stream_key: "key" };
  const call = { ...ids, region: "local", ringing: [me.id], voice_states: [voiceState] };
  const meme = { id, user_id: me.id, name: "meme", tags: ["tag"], content_type: "image/png", url: "https://a.example" };
  const presence = { user, status: "idle", custom_status: { text: "Out" } };
  const written: Partial<Record<EventName, unknown>> = {
    USER_PINNED_DMS_UPDATE: [channelId],
    USER_NOTE_UPDATE: { id: ben.id, note: "note" },
    RELATIONSHIP_UPDATE: { id: ben.id, type: 1, user },
    RELATIONSHIP_REMOVE: { id: ben.id },
    PRESENCE_UPDATE: presence,
    PRESENCE_UPDATE_BULK: { ...ids, presences: [presence] },
    GUILD_SYNC: readyFor(session).guilds[0],
    GUILD_DELETE: { id: guildId, unavailable: true },
    GUILD_EMOJIS_UPDATE: { ...ids, emojis: [{ id, name: "blob", user }] },
    GUILD_STICKERS_UPDATE: { ...ids, stickers: [{ id, name: "wave", tags: ["tag"], user }] },
    GUILD_ROLE_UPDATE_BULK: { ...ids, roles: [role] },
    GUILD_ROLE_DELETE: { ...ids, role_id: role.id },
    GUILD_MEMBER_ADD: samples.get("GUILD_MEMBER_UPDATE"),
    GUILD_MEMBERS_CHUNK: { ...ids, members: [{ user, roles: [role.id] }], presences: [presence] },
    CHANNEL_UPDATE_BULK: { channels: [extra] },
    PASSIVE_UPDATES: { channels: { [channelId]: id } },
    CHANNEL_PINS_ACK: samples.get("CHANNEL_PINS_UPDATE"),
    CHANNEL_RECIPIENT_ADD: { ...ids, user },
    CHANNEL_RECIPIENT_REMOVE: { ...ids, user },
    MESSAGE_DELETE: { ...ids, id },
    MESSAGE_DELETE_BULK: { ...ids, ids: [id] },
    MESSAGE_REACTION_REMOVE_ALL: reaction,
    MESSAGE_REACTION_REMOVE_EMOJI: reaction,
    RECENT_MENTION_DELETE: ids,
    SAVED_MESSAGE_DELETE: ids,
    VOICE_STATE_UPDATE: voiceState,
    VOICE_SERVER_UPDATE: { ...voiceState, token: "token", endpoint: "wss://a.example" },
    CALL_CREATE: call,
    CALL_UPDATE: call,
    CALL_DELETE: ids,
    INVITE_CREATE: { code: "code", guild: { id: guildId }, channel: { id: channelId }, inviter: user },
    INVITE_DELETE: { ...ids, code: "code" },
    FAVORITE_MEME_CREATE: meme,
    FAVORITE_MEME_UPDATE: meme,
    FAVORITE_MEME_DELETE: { id },
  };
  for (const [name, sample] of Object.entries(written) as [EventName, unknown][])
    if (!samples.has(name)) samples.set(name, sample);
  return samples;
}
