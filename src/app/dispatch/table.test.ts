import { runInAction, when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { AccountManager } from "@/gateway/AccountManager";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserPinnedDMStore } from "@/stores/channels/UserPinnedDMStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { readyFor } from "../../../server/gateway/ready.ts";
import { state } from "../../../server/state.ts";

/** Everything in the stores that a user could see. */
function snapshot(channelId: string) {
  const channels = ChannelStore.allChannels.filter((channel) => !channel.isPersonalNotes());
  return {
    channels: Object.fromEntries(
      channels.map((channel) => [
        channel.id,
        {
          ...{ name: channel.name, position: channel.position, parent: channel.parentId, last: channel.lastMessageId },
          people: channel.recipientIds.map((id) => [UserStore.getUser(id)?.displayName, PresenceStore.getStatus(id)]),
          rights: PermissionStore.getChannelPermissions(channel.id),
          marks: [ReadStateStore.hasUnread(channel.id), ReadStateStore.getMentionCount(channel.id)],
        },
      ]),
    ),
    guilds: Object.fromEntries(
      GuildStore.getGuilds().map((guild) => [
        guild.id,
        {
          guild: guild.toJSON(),
          roles: new Map([...guild.roles].map(([id, role]) => [id, role.toJSON()])),
          rights: PermissionStore.getGuildPermissions(guild.id),
          marks: [GuildReadStateStore.hasUnread(guild.id), GuildReadStateStore.getMentionCount(guild.id)],
          online: PresenceStore.getPresenceCount(guild.id),
          own: GuildMemberStore.getMember(guild.id, UserStore.currentUser?.id)?.nick,
          isMuted: UserGuildSettingsStore.isMuted(guild.id),
        },
      ]),
    ),
    conversations: ChannelStore.dmChannels.map(({ id }) => id),
    pinned: UserPinnedDMStore.pinnedDMs,
    relationships: new Map(RelationshipStore.getRelationships().map(({ id, type }) => [id, type])),
    messages: MessageStore.getMessages(channelId).messages.map(({ id, content, pinned, reactions, author }) => {
      return { id, content, pinned, reactions, author: author.displayName };
    }),
  };
}

test.each([1, 2, 3])("whatever happened, the stores know what a fresh session would tell (%i)", async (seed) => {
  const { me: ada, others, guildId, channelId, platform } = await signIn(4);
  const [me, cleo, dov] = others as [typeof ada, typeof ada, typeof ada];
  await AccountManager.switchToNewAccount({ token: me.token, userId: me.id });
  const goTo = (place: object) => runInAction(() => void Object.assign(RouterSync, place));
  onTestFinished(() => goTo({ guildId: null, channelId: null }));
  goTo({ guildId, channelId });
  await when(() => MessageStore.getMessages(channelId).ready);

  let turn = seed * 7919;
  const pick = <Item>(items: Iterable<Item>): Item => {
    const list = [...items];
    turn = (turn * 48_271) % 0x7fffffff;
    return list[turn % list.length]!;
  };
  const { channels, roles } = state.guilds.get(guildId)!;
  const guild = `/guilds/${guildId}`;
  const channel = () => `/channels/${pick(channels.keys())}`;
  const newChannel = () => `/channels/${pick([...channels.keys()].slice(2))}`;
  const hidden = { id: guildId, type: 0, allow: "0", deny: "1024" };
  const role = () => `${guild}/roles/${pick([...roles.keys()].slice(1))}`;
  const message = () => `/channels/${channelId}/messages/${pick(state.channels.get(channelId)!.messages)?.id}`;
  const { id: dmId } = await me.request("POST", "/users/@me/channels", { recipient_id: cleo.id });
  const acts: (() => [who: typeof ada, method: string, path: string, body?: object])[] = [
    () => [
      pick([ada, me, cleo]),
      "POST",
      `${channel()}/messages`,
      { content: pick(["hi", `<@${me.id}>`, "@everyone"]) },
    ],
    () => [cleo, "POST", `/channels/${channelId}/messages`, { content: "hello" }],
    () => [ada, "DELETE", message()],
    () => [pick([ada, me, cleo]), pick(["PUT", "DELETE"]), `${message()}/reactions/👋/@me`],
    () => [ada, pick(["PUT", "DELETE"]), message().replace("messages", "pins")],
    () => [me, "POST", `${message()}/ack`, {}],
    () => [ada, "POST", `${guild}/channels`, { name: "new", type: pick([0, 4]) }],
    () => [ada, "PATCH", channel(), { name: pick(["one", "two"]) }],
    () => [ada, "DELETE", newChannel()],
    () => [ada, "PATCH", newChannel(), { permission_overwrites: pick([[], [hidden]]) }],
    () => [ada, "POST", `${guild}/roles`, { name: "role" }],
    () => [ada, "PATCH", role(), { permissions: pick(["0", "8", "3072", "8933636165185"]) }],
    () => [ada, "DELETE", role()],
    () => [ada, pick(["PUT", "DELETE"]), role().replace("roles", `members/${me.id}/roles`)],
    () => [ada, "PATCH", `${guild}/members/${me.id}`, { nick: pick([null, "Nick"]) }],
    () => [ada, "PATCH", guild, { name: pick(["Here", "There"]) }],
    () => [cleo, "PATCH", "/users/@me", { global_name: pick(["Cleo", "Clio"]) }],
    () => [cleo, "PATCH", "/users/@me/settings", { status: pick(["online", "dnd", "invisible"]) }],
    () => [pick([me, cleo]), "POST", `/users/@me/relationships/${pick([me.id, cleo.id])}`],
    () => [me, "POST", "/users/@me/channels", { recipient_id: cleo.id }],
    () => [cleo, "POST", `/channels/${dmId}/messages`, { content: "psst" }],
    () => [me, "DELETE", `/channels/${dmId}`],
    () => [me, pick(["PUT", "DELETE"]), `/users/@me/channels/${dmId}/pin`],
    () => [me, "PATCH", `/users/@me${guild}/settings`, { muted: pick([true, false]) }],
    () => [dov, "DELETE", `/users/@me${guild}`],
  ];
  for (let step = 0; step < 80; step++) {
    const [who, method, path, body] = pick(acts)();
    // Nobody may do everything, and what a step names may be gone. A private channel is always there.
    await who.request(method, path, body).catch((error: Error) => {
      expect(error.message).toMatch(/: 40[034] /);
      expect(path).not.toContain(dmId);
    });
    if (step % 20 === 10) platform.dropSockets(me.id);
    if (step % 20 === 13) ConnectionStore.reconnectNow();
  }
  await ada.request("PATCH", guild, { name: "The end" });
  await when(() => GuildStore.getGuild(guildId)?.name === "The end" && MessageStore.getMessages(channelId).isFresh());
  const known = snapshot(channelId);
  ConnectionStore.socket!.reset();
  await when(() => !MessageStore.getMessages(channelId).isFresh());
  await when(() => MessageStore.getMessages(channelId).isFresh());
  expect(known).toEqual(snapshot(channelId));
});

test("a platform may leave out what is empty or goes without saying", async () => {
  const { platform, me, guildId, channelId } = await signIn(1);
  const session = [...state.sessions.values()].find(({ login }) => login.userId === me.id)!;
  const { session_id, user, user_settings, guilds, presences, feature_flags } = readyFor(session);
  const channels = guilds[0]!.channels.map(({ guild_id, ...channel }) => channel);
  const sparse = [
    { ...guilds[0], channels },
    { id: "404", unavailable: true },
  ];
  const complaints = vi.spyOn(console, "error");
  onTestFinished(() => complaints.mockRestore());
  const d = { session_id, user, user_settings, guilds: sparse, presences, feature_flags };
  platform.sendFrame(me.id, { op: 0, t: "READY", d });
  await when(() => GuildAvailabilityStore.totalUnavailableGuilds === 1);
  expect(complaints).not.toHaveBeenCalled();
  expect(ChannelStore.getChannel(channelId)?.guildId).toBe(guildId);
});
