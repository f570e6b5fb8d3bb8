import { runInAction, when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import type { GatewayEvents } from "@/core/wire/events";
import { normalizeEvent } from "@/core/wire/normalize/events";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { GuildStickerStore } from "@/stores/expressions/GuildStickerStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserNoteStore } from "@/stores/users/UserNoteStore";
import { readyFor } from "../../../server/gateway/ready.ts";
import { state } from "../../../server/state.ts";
import { mutationsOf } from "../../../server/testing/mutations.ts";
import { eventTable } from "./table";

test("no missing, null or mistyped field of any event makes a listener throw", { timeout: 60_000 }, async () => {
  const { platform, me, others, guildId, channelId } = await signIn(3);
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
    [me, "POST", "/guilds", { name: "Second" }],
  ];
  for (const [who, method, path, body] of steps) await who.request(method, path, body);
  await when(() => GuildStore.getGuilds().length === 2);

  const session = [...state.sessions.values()].find(({ login }) => login.userId === me.id)!;
  const samples = new Map<keyof GatewayEvents, unknown>();
  for (const { t, d } of session.sent.map(({ text }) => JSON.parse(text))) if (!samples.has(t)) samples.set(t, d);
  samples.set("READY", readyFor(session));
  expect(samples.size).toBeGreaterThan(20);

  ConnectionStore.socket!.disconnect();
  const dropped = vi.spyOn(console, "warn").mockImplementation(() => {});
  // MobX reports there what a reaction throws.
  const errors = vi.spyOn(console, "error");
  onTestFinished(() => void [dropped, errors].map((spy) => spy.mockRestore()));
  for (const [name, sample] of samples) {
    for (const mutation of mutationsOf(sample)) {
      const json = JSON.stringify({ d: mutation });
      const data = normalizeEvent(name, JSON.parse(json).d);
      const apply = () => runInAction(() => eventTable[name]?.map((listener) => listener(data as never)));
      if (data) expect(apply, `${name} ${json}`).not.toThrow();
    }
  }
  expect(errors.mock.calls).toEqual([]);
});

test("what a server may leave out gets its default or stays as it was, and nothing stops later events", async () => {
  const { platform, me, others, guildId: guild_id, channelId: channel_id } = await signIn(2);
  const user = { id: others[0]!.id, username: "ben" };
  let turn = 0;
  const send = async (t: string, d: unknown) => {
    const note = String(++turn);
    platform.sendFrame(me.id, { op: 0, t, d });
    platform.sendFrame(me.id, { op: 0, t: "USER_NOTE_UPDATE", d: { id: "1", note } });
    await when(() => UserNoteStore.getUserNote("1") === note);
  };
  for (const name of ["constructor", "__proto__", "MESSAGE_CREATE"]) await send(name, null);

  const { joinedAt } = GuildStore.getGuild(guild_id)!;
  await send("GUILD_EMOJIS_UPDATE", { guild_id, emojis: [{ id: "5", name: "blob" }] });
  await send("GUILD_STICKERS_UPDATE", { guild_id, stickers: [{ id: "6", name: "wave" }] });
  await send("GUILD_UPDATE", { id: guild_id, name: "Renamed", stickers: [] });
  expect(GuildStore.getGuild(guild_id)).toMatchObject({ name: "Renamed", joinedAt, memberCount: 2, afkTimeout: 0 });
  expect([EmojiStore.getGuildEmoji(guild_id), GuildStickerStore.getGuildStickers(guild_id)]).toMatchObject([
    [{ id: "5" }],
    [{ id: "6" }],
  ]);

  await send("GUILD_MEMBER_UPDATE", { guild_id, user, nick: "Skipper" });
  await send("GUILD_MEMBER_UPDATE", { guild_id, user });
  expect(GuildMemberStore.getMember(guild_id, user.id)?.nick).toBeNull();

  await send("PRESENCE_UPDATE", { user, status: "online", mobile: true });
  await send("PRESENCE_UPDATE", { user, status: "idle" });
  expect(PresenceStore.isMobile(user.id)).toBe(true);

  await send("USER_GUILD_SETTINGS_UPDATE", { guild_id: null, channel_overrides: [{ channel_id: "7", muted: true }] });
  expect(UserGuildSettingsStore.isChannelMuted(null, "7")).toBe(true);

  const { id: message_id } = await me.request("POST", `/channels/${channel_id}/messages`, { content: "Hi" });
  await send("MESSAGE_ACK", { channel_id, message_id });
  await others[0]!.request("POST", `/channels/${channel_id}/messages`, { content: `<@${me.id}>` });
  await expect.poll(() => ReadStateStore.getMentionCount(channel_id)).toBe(1);

  await send("RELATIONSHIP_ADD", { id: user.id, type: 2 });
  expect(RelationshipStore.isBlocked(user.id)).toBe(true);

  const sync = { op: "SYNC", range: [0, 1], items: [{ member: {} }, { member: { user } }] };
  const ops = [{ op: "SHUFFLE" }, sync, { op: "DELETE", index: -1 }, { op: "INSERT", index: 0 }];
  await send("GUILD_MEMBER_LIST_UPDATE", { guild_id, id: "list", channel_id, ops });
  expect([...MemberSidebarStore.getList(channel_id)!.items]).toEqual([[1, { userId: user.id }]]);
});
