import { runInAction, when } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { signIn } from "@/app/testing";
import { AccountManager } from "@/gateway/AccountManager";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { RouterSync } from "@/router/RouterSync";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { InviteStore } from "@/stores/invites/InviteStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";

// Mentions and the badge have no listener for these events: they follow the channels.
test.each(["CHANNEL_DELETE", "GUILD_DELETE"])("%s takes mentions, their badge and invites along", async (event) => {
  const { me, others, guildId, platform } = await signIn();
  const { id } = await me.request("POST", `/guilds/${guildId}/channels`, { name: "doomed", type: 0 });
  await me.request("POST", `/channels/${id}/invites`, {});
  await InviteStore.guildInvites.get(guildId).load();
  await others[0]!.request("POST", `/channels/${id}/messages`, { content: `<@${me.id}>` });
  const count = () => [
    RecentMentionsStore.recentMentions.length,
    GuildReadStateStore.getTotalMentionCount(),
    InviteStore.guildInvites.peek(guildId)?.items.filter(({ channel }) => channel?.id === id).length ?? 0,
  ];
  await expect.poll(count).toEqual([1, 1, 1]);

  if (event === "CHANNEL_DELETE") await me.request("DELETE", `/channels/${id}`);
  else platform.sendFrame(me.id, { op: 0, t: event, d: { id: guildId } });
  await when(() => !ChannelStore.getChannel(id));
  expect(count()).toEqual([0, 0, 0]);
});

test("who is added to a group again reads what was written meanwhile", async () => {
  const { me, others } = await signIn();
  const ben = others[0]!;
  await ben.request("POST", `/users/@me/relationships/${me.id}`);
  await me.request("PUT", `/users/@me/relationships/${ben.id}`);
  const { id } = await ben.request("POST", "/users/@me/channels", { recipients: [me.id] });
  const lookAt = (channelId: string | null) => runInAction(() => void Object.assign(RouterSync, { channelId }));
  onTestFinished(() => lookAt(null));
  lookAt(id);
  await when(() => MessageStore.getMessages(id).ready);
  lookAt(null);

  await ben.request("DELETE", `/channels/${id}/recipients/${me.id}`);
  await ben.request("POST", `/channels/${id}/messages`, { content: "Meanwhile" });
  await ben.request("PUT", `/channels/${id}/recipients/${me.id}`);
  await ben.request("POST", `/channels/${id}/messages`, { content: "Welcome back" });
  lookAt(id);
  const texts = () => MessageStore.getMessages(id).messages.map(({ content }) => content);
  await expect.poll(texts).toEqual(expect.arrayContaining(["Meanwhile", "Welcome back"]));
});

test("who joins a community again has no mentions from before", async () => {
  const { me: ada, others, guildId, channelId } = await signIn();
  const me = others[0]!;
  await AccountManager.switchToNewAccount({ token: me.token, userId: me.id });
  await when(() => ConnectionStore.isReady);
  await ada.request("POST", `/channels/${channelId}/messages`, { content: `<@${me.id}>` });
  await when(() => GuildReadStateStore.getMentionCount(guildId) === 1);

  const { code } = await ada.request("POST", `/channels/${channelId}/invites`, {});
  await me.request("DELETE", `/users/@me/guilds/${guildId}`);
  await when(() => !GuildStore.getGuild(guildId));
  await me.request("POST", `/invites/${code}`);
  await when(() => GuildStore.getGuild(guildId) !== undefined);
  expect(GuildReadStateStore.getMentionCount(guildId)).toBe(0);
});
