import { Hono } from "hono";
import { asker, nothing, postAsked, roomAsked } from "../http/request.ts";
import { note } from "../guilds/auditLog.ts";
import { pin, pinsOf, unpin } from "./messages.ts";
import { communityOf, demand } from "../guilds/permissions.ts";
import { readStateOf } from "../channels/readStates.ts";
import { only, tell } from "../gateway/broadcast.ts";
import { messageView } from "../views.ts";

export const pins = new Hono();

pins.get("/channels/:c/messages/pins", (c) => {
  const { id } = asker(c).user;
  const { limit, before } = c.req.query();
  const size = Math.min(Number(limit ?? 25) || 25, 50);
  const found = pinsOf(roomAsked(c, id)).filter(({ pinnedAt }) => !before || pinnedAt! < before);
  return c.json({
    items: found.slice(0, size).map((post) => ({ message: messageView(post, id), pinned_at: post.pinnedAt })),
    has_more: found.length > size,
  });
});

pins.post("/channels/:c/pins/ack", (c) => {
  const account = asker(c);
  const room = roomAsked(c, account.user.id);
  const { last_pin_timestamp } = room.channel;
  account.readStates.set(room.channel.id, { ...readStateOf(account, room), last_pin_timestamp });
  tell(only(account.user.id), "CHANNEL_PINS_ACK", { channel_id: room.channel.id, last_pin_timestamp });
  return nothing(c);
});

pins.on(["PUT", "DELETE"], "/channels/:c/pins/:m", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  demand(id, "PIN_MESSAGES", room);
  const isPinned = c.req.method === "PUT";
  if (isPinned) pin(room, post, id);
  else unpin(room, post);
  const community = communityOf(room);
  const options = { channel_id: room.channel.id, message_id: post.id };
  if (community)
    note(c, community, id, isPinned ? "messagePinned" : "messageUnpinned", { target_id: post.authorId, options });
  return nothing(c);
});
