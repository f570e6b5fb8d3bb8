import { Hono } from "hono";
import { asker, bodyOf, roomAsked, textIn } from "../http.ts";
import { newId } from "../ids.ts";
import { may } from "../permissions.ts";
import { addPost, findPost, history, mentionsIn } from "../posts.ts";
import { badField, forbidden, notFound } from "../refusal.ts";
import { readersOf, tell } from "../tell.ts";
import { messageView, writerView } from "../views.ts";

export const messages = new Hono();

messages.get("/channels/:c/messages", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  if (!may(id, "READ_MESSAGE_HISTORY", room)) return c.json([]);
  const { limit = "50", ...where } = c.req.query();
  const page = history(room, { ...where, limit: Math.min(Math.max(Number(limit) || 50, 1), 100) });
  return c.json(page.map((post) => messageView(post, id)));
});

messages.get("/channels/:c/messages/:m", (c) => {
  const { id } = asker(c).user;
  const post = findPost(roomAsked(c, id), c.req.param("m"));
  if (!post) throw notFound("This message");
  return c.json(messageView(post, id));
});

messages.post("/channels/:c/messages", async (c) => {
  const { user } = asker(c);
  const room = roomAsked(c, user.id);
  const body = await bodyOf(c);
  if (!may(user.id, "SEND_MESSAGES", room)) throw forbidden();
  const content = textIn(body, "content", [0, user.premium_type ? 4000 : 2000])?.trim() ?? "";
  if (!content) throw badField("content", "A message needs some text or a file.");
  const post = addPost(room, user.id, { id: newId(), content, ...mentionsIn(content) });
  const nonce = typeof body.nonce === "string" ? { nonce: body.nonce } : {};
  tell(readersOf(room), "MESSAGE_CREATE", (reader) => ({
    ...messageView(post, reader),
    ...writerView(post),
    ...nonce,
  }));
  return c.json({ ...messageView(post, user.id), ...nonce });
});

messages.post("/channels/:c/typing", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const readers = readersOf(room);
  tell((reader) => reader !== id && readers(reader), "TYPING_START", { channel_id: room.channel.id, user_id: id });
  return c.body(null, 204);
});

messages.post("/channels/:c/messages/:m/ack", async (c) => {
  const account = asker(c);
  const { channel } = roomAsked(c, account.user.id);
  const { manual, mention_count } = await bodyOf(c);
  const message_id = c.req.param("m");
  const count = manual ? Number(mention_count ?? 0) : 0;
  account.readStates.set(channel.id, {
    id: channel.id,
    last_message_id: message_id,
    mention_count: count,
    last_pin_timestamp: account.readStates.get(channel.id)?.last_pin_timestamp ?? null,
  });
  tell((reader) => reader === account.user.id, "MESSAGE_ACK", {
    channel_id: channel.id,
    message_id,
    mention_count: count,
    ...(manual === true && { manual }),
  });
  return c.body(null, 204);
});
