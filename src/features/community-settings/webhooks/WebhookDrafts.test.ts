import { when } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { signIn, signInAsModerator } from "@/app/testing";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { SessionManager } from "@/gateway/SessionManager";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { WebhookStore } from "@/stores/webhooks/WebhookStore";
import { WebhookDrafts } from "./WebhookDrafts";

async function openWebhooks() {
  const world = await signIn();
  const drafts = new WebhookDrafts(world.guildId, world.channelId);
  onTestFinished(WebhookStore.follow(drafts.list, world.channelId));
  await drafts.list.load();
  for (const name of ["A", "B", "C"]) await drafts.create(world.channelId, name);
  const [a, b, c] = drafts.list.items.map(({ id }) => id) as [Id, Id, Id];
  return { ...world, drafts, a, b, c };
}

test("an edit whose save fails stays pending with the reason, while the others are saved", async () => {
  const { platform, me, guildId, drafts, a, b, c } = await openWebhooks();
  const other = await me.request("POST", `/guilds/${guildId}/channels`, { name: "other", type: 0 });
  await when(() => ChannelStore.getChannel(other.id) !== undefined);
  drafts.edit(a, { name: "A2" });
  drafts.edit(b, { channel_id: other.id });
  drafts.edit(c, { channel_id: other.id, name: "C2" });
  platform.fail({ user_id: me.id, method: "PATCH", path: `/webhooks/${a}`, status: 403 });

  expect(await drafts.save()).toBe(false);
  expect(drafts.pending).toEqual([{ id: a, change: { name: "A2" } }]);
  expect([...drafts.errors.keys()]).toEqual([a]);
  expect(await me.request("GET", `/channels/${other.id}/webhooks`)).toMatchObject([{ name: "B" }, { name: "C2" }]);
});

test("an edit survives a reload, but not the deletion of its webhook or a return to the saved value", async () => {
  const { me, drafts, a, b, c } = await openWebhooks();
  for (const id of [a, b, c]) drafts.edit(id, { name: "New" });
  drafts.edit(c, { name: "C", avatar: null });
  await me.request("PATCH", `/webhooks/${c}`, { name: "Renamed elsewhere" });
  await me.request("DELETE", `/webhooks/${b}`);
  await when(() => drafts.list.items.length === 2);
  expect(drafts.pending).toEqual([{ id: a, change: { name: "New" } }]);

  await SessionManager.logout();
  expect(drafts.list.items).toEqual([]);
});

test("the community's webhook list leaves out channels where the user may not manage webhooks", async () => {
  const { guildId, channelId, owner } = await signInAsModerator(Permissions.MANAGE_WEBHOOKS);
  const permission_overwrites = [{ id: guildId, type: 0, allow: "0", deny: String(Permissions.MANAGE_WEBHOOKS) }];
  const closed = await owner.request("POST", `/guilds/${guildId}/channels`, { name: "closed", type: 0 });
  await owner.request("PATCH", `/channels/${closed.id}`, { permission_overwrites });
  for (const id of [channelId, closed.id]) await owner.request("POST", `/channels/${id}/webhooks`, { name: "Hook" });
  const { list } = new WebhookDrafts(guildId);
  await list.load();
  expect(list.items.map(({ channel_id }) => channel_id)).toEqual([channelId]);
});
