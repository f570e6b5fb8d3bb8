import { Hono } from "hono";
import type { Webhook } from "../../src/core/wire/channels.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { User } from "../../src/core/wire/users.ts";
import { randomCode } from "../auth/codes.ts";
import { broadcast } from "../gateway/broadcast.ts";
import { addAuditEntry, changesBetween } from "../guilds/auditLog.ts";
import { demand, guildOf, may } from "../guilds/permissions.ts";
import { badField, notFound } from "../http/refusal.ts";
import { bodyOf, currentAccount, noContent, requestedChannel, requestedGuild, textIn } from "../http/request.ts";
import { newId } from "../ids.ts";
import { pictureIn } from "../media/pictures.ts";
import { sendMessage } from "../messages/messages.ts";
import { mentionsIn } from "../messages/storedMessages.ts";
import { state } from "../state.ts";
import { userView } from "../views.ts";
import { TEXT } from "./storedChannels.ts";

export const webhooks = new Hono();

const LOGGED = ["name", "channel_id", "avatar_hash"];
const logged = (webhook: Webhook) => ({ ...webhook, avatar_hash: webhook.avatar });

const managedGuild = (webhook: Webhook) => state.guilds.get(webhook.guild_id)!;

function broadcastWebhooks(guild_id: Id, ...channelIds: Id[]): void {
  const guild = state.guilds.get(guild_id)!;
  for (const channel_id of new Set(channelIds))
    broadcast((reader) => may(reader, "MANAGE_WEBHOOKS", guild), "WEBHOOKS_UPDATE", { guild_id, channel_id });
}

webhooks.get("/guilds/:g/webhooks", (c) => {
  const { id } = currentAccount(c).user;
  const guild = requestedGuild(c, id);
  demand(id, "MANAGE_WEBHOOKS", guild);
  // Anyone who has a webhook's token can post with it, so the list only has webhooks that the user may manage.
  const isManaged = ({ channel_id }: Webhook) => {
    const channel = guild.channels.get(channel_id);
    return channel && may(id, "MANAGE_WEBHOOKS", channel);
  };
  return c.json([...state.webhooks.values()].filter(isManaged));
});

webhooks.get("/channels/:c/webhooks", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  demand(id, "MANAGE_WEBHOOKS", channel);
  return c.json([...state.webhooks.values()].filter(({ channel_id }) => channel_id === channel.record.id));
});

webhooks.post("/channels/:c/webhooks", async (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const guild = guildOf(channel);
  if (!guild || channel.record.type !== TEXT) throw notFound("This channel");
  demand(id, "MANAGE_WEBHOOKS", channel);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 80])?.trim();
  if (!name) throw badField("name", "Give the webhook a name.");
  const webhook: Webhook = {
    id: newId(),
    guild_id: guild.record.id,
    channel_id: channel.record.id,
    user: userView(id),
    name,
    avatar: null,
    token: randomCode(40),
  };
  webhook.avatar = (await pictureIn(body, "avatar", `avatars/${webhook.id}`, false))?.hash ?? null;
  state.webhooks.set(webhook.id, webhook);
  broadcastWebhooks(webhook.guild_id, webhook.channel_id);
  const changes = changesBetween(null, logged(webhook), LOGGED);
  addAuditEntry(c, guild, id, "webhookCreated", { target_id: webhook.id, changes, options: { name } });
  return c.json(webhook);
});

function webhookFor(userId: Id, id: string): Webhook {
  const webhook = state.webhooks.get(id);
  if (!webhook || !managedGuild(webhook).members.has(userId)) throw notFound("This webhook");
  demand(userId, "MANAGE_WEBHOOKS", state.channels.get(webhook.channel_id)!);
  return webhook;
}

webhooks.patch("/webhooks/:w", async (c) => {
  const { id } = currentAccount(c).user;
  const webhook = webhookFor(id, c.req.param("w"));
  const body = await bodyOf(c);
  const before = logged(webhook);
  const avatar = await pictureIn(body, "avatar", `avatars/${webhook.id}`, false);
  const channel_id = textIn(body, "channel_id", [1, 20]) ?? webhook.channel_id;
  const channel = managedGuild(webhook).channels.get(channel_id);
  if (channel?.record.type !== TEXT) throw badField("channel_id", "This channel doesn't exist.");
  demand(id, "MANAGE_WEBHOOKS", channel);
  const name = textIn(body, "name", [0, 80])?.trim() ?? webhook.name;
  if (!name) throw badField("name", "Give the webhook a name.");
  Object.assign(webhook, { name, channel_id, ...(avatar !== undefined && { avatar: avatar?.hash ?? null }) });
  broadcastWebhooks(webhook.guild_id, before.channel_id, channel_id);
  const changes = changesBetween(before, logged(webhook), LOGGED);
  addAuditEntry(c, managedGuild(webhook), id, "webhookChanged", { target_id: webhook.id, changes, options: { name } });
  return c.json(webhook);
});

webhooks.delete("/webhooks/:w", (c) => {
  const { id } = currentAccount(c).user;
  const webhook = webhookFor(id, c.req.param("w"));
  state.webhooks.delete(webhook.id);
  broadcastWebhooks(webhook.guild_id, webhook.channel_id);
  const changes = changesBetween(logged(webhook), null, LOGGED);
  const options = { name: webhook.name };
  addAuditEntry(c, managedGuild(webhook), id, "webhookDeleted", { target_id: webhook.id, changes, options });
  return noContent(c);
});

/** The endpoint that executes a webhook, outside the versioned API. */
export const webhookExecution = new Hono();

webhookExecution.post("/api/webhooks/:w/:token", async (c) => {
  const webhook = state.webhooks.get(c.req.param("w"));
  const channel = state.channels.get(webhook?.channel_id ?? "");
  if (!webhook || !channel || webhook.token !== c.req.param("token")) throw notFound("This webhook");
  const content = textIn(await bodyOf(c), "content", [1, 2000]);
  if (!content) throw badField("content", "A message needs some text.");
  const { id, name, avatar } = webhook;
  const looks = { username: name, global_name: null, discriminator: "0000", avatar, avatar_color: null };
  const author: User = { id, ...looks, bot: true, flags: 0 };
  sendMessage(channel, id, { content, webhook_id: id, webhook: author, ...mentionsIn(content) });
  return noContent(c);
});
