import { Hono } from "hono";
import type { Id, User, Webhook } from "../../src/core/wire.ts";
import { word } from "../auth/codes.ts";
import { asker, bodyOf, communityAsked, nothing, roomAsked, textIn } from "../http/request.ts";
import { newId } from "../ids.ts";
import { changesBetween, note } from "../guilds/auditLog.ts";
import { sendMessage } from "../messages/messages.ts";
import { communityOf, demand, may } from "../guilds/permissions.ts";
import { pictureIn } from "../media/pictures.ts";
import { mentionsIn } from "../messages/storedMessages.ts";
import { badField, notFound } from "../http/refusal.ts";
import { state } from "../state.ts";
import { tell } from "../gateway/broadcast.ts";
import { userView } from "../views.ts";

export const webhooks = new Hono();

const LOGGED = ["name", "channel_id", "avatar_hash"];
const logged = (webhook: Webhook) => ({ ...webhook, avatar_hash: webhook.avatar });

const homeOf = (webhook: Webhook) => state.communities.get(webhook.guild_id)!;

function tellWebhooks(guild_id: Id, ...channelIds: Id[]): void {
  const community = state.communities.get(guild_id)!;
  for (const channel_id of new Set(channelIds))
    tell((reader) => may(reader, "MANAGE_WEBHOOKS", community), "WEBHOOKS_UPDATE", { guild_id, channel_id });
}

webhooks.get("/guilds/:g/webhooks", (c) => {
  const { id } = asker(c).user;
  const community = communityAsked(c, id);
  demand(id, "MANAGE_WEBHOOKS", community);
  return c.json([...state.webhooks.values()].filter(({ guild_id }) => guild_id === community.guild.id));
});

webhooks.get("/channels/:c/webhooks", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  demand(id, "MANAGE_WEBHOOKS", room);
  return c.json([...state.webhooks.values()].filter(({ channel_id }) => channel_id === room.channel.id));
});

webhooks.post("/channels/:c/webhooks", async (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const community = communityOf(room);
  if (!community) throw notFound("This channel");
  demand(id, "MANAGE_WEBHOOKS", room);
  const body = await bodyOf(c);
  const name = textIn(body, "name", [1, 80])?.trim();
  if (!name) throw badField("name", "Give the webhook a name.");
  const webhook: Webhook = {
    id: newId(),
    guild_id: community.guild.id,
    channel_id: room.channel.id,
    user: userView(id),
    name,
    avatar: null,
    token: word(40),
  };
  webhook.avatar = (await pictureIn(body, "avatar", `avatars/${webhook.id}`, false))?.hash ?? null;
  state.webhooks.set(webhook.id, webhook);
  tellWebhooks(webhook.guild_id, webhook.channel_id);
  const changes = changesBetween(null, logged(webhook), LOGGED);
  note(c, community, id, "webhookCreated", { target_id: webhook.id, changes, options: { name } });
  return c.json(webhook);
});

function webhookFor(userId: Id, id: string): Webhook {
  const webhook = state.webhooks.get(id);
  if (!webhook || !homeOf(webhook).members.has(userId)) throw notFound("This webhook");
  demand(userId, "MANAGE_WEBHOOKS", homeOf(webhook));
  return webhook;
}

webhooks.patch("/webhooks/:w", async (c) => {
  const { id } = asker(c).user;
  const webhook = webhookFor(id, c.req.param("w"));
  const body = await bodyOf(c);
  const before = logged(webhook);
  const avatar = await pictureIn(body, "avatar", `avatars/${webhook.id}`, false);
  const channel_id = body.channel_id === undefined ? webhook.channel_id : String(body.channel_id);
  if (!homeOf(webhook).rooms.has(channel_id)) throw badField("channel_id", "This channel doesn't exist.");
  const name = textIn(body, "name", [1, 80])?.trim() || webhook.name;
  Object.assign(webhook, { name, channel_id, ...(avatar !== undefined && { avatar: avatar?.hash ?? null }) });
  tellWebhooks(webhook.guild_id, before.channel_id, channel_id);
  const changes = changesBetween(before, logged(webhook), LOGGED);
  note(c, homeOf(webhook), id, "webhookChanged", { target_id: webhook.id, changes, options: { name } });
  return c.json(webhook);
});

webhooks.delete("/webhooks/:w", (c) => {
  const { id } = asker(c).user;
  const webhook = webhookFor(id, c.req.param("w"));
  state.webhooks.delete(webhook.id);
  tellWebhooks(webhook.guild_id, webhook.channel_id);
  const changes = changesBetween(logged(webhook), null, LOGGED);
  const options = { name: webhook.name };
  note(c, homeOf(webhook), id, "webhookDeleted", { target_id: webhook.id, changes, options });
  return nothing(c);
});

/** The address that outside services write to; it stands beside the versioned API. */
export const webhookDoor = new Hono();

webhookDoor.post("/api/webhooks/:w/:token", async (c) => {
  const webhook = state.webhooks.get(c.req.param("w"));
  const room = state.rooms.get(webhook?.channel_id ?? "");
  if (!webhook || !room || webhook.token !== c.req.param("token")) throw notFound("This webhook");
  const content = textIn(await bodyOf(c), "content", [1, 2000]);
  if (!content) throw badField("content", "A message needs some text.");
  const { id, name, avatar } = webhook;
  const looks = { username: name, global_name: null, discriminator: "0000", avatar, avatar_color: null };
  const author: User = { id, ...looks, bot: true, flags: 0 };
  sendMessage(room, id, { content, webhook_id: id, webhook: author, ...mentionsIn(content) });
  return nothing(c);
});
