import { Hono } from "hono";
import { readStateOf } from "../channels/readStates.ts";
import { broadcast, only } from "../gateway/broadcast.ts";
import { addAuditEntry } from "../guilds/auditLog.ts";
import { demand, guildOf, may } from "../guilds/permissions.ts";
import { demandNotBlocked } from "../guilds/rules.ts";
import { currentAccount, noContent, requestedChannel, requestedMessage } from "../http/request.ts";
import { messageView } from "../views.ts";
import { pin, pinsOf, unpin } from "./messages.ts";

export const pins = new Hono();

pins.get("/channels/:c/messages/pins", (c) => {
  const { id } = currentAccount(c).user;
  const { limit, before } = c.req.query();
  const size = Math.min(Number(limit ?? 25) || 25, 50);
  const channel = requestedChannel(c, id);
  if (!may(id, "READ_MESSAGE_HISTORY", channel)) return c.json({ items: [], has_more: false });
  const found = pinsOf(channel).filter(({ pinnedAt }) => !before || pinnedAt! < before);
  return c.json({
    items: found.slice(0, size).map((message) => ({ message: messageView(message, id), pinned_at: message.pinnedAt })),
    has_more: found.length > size,
  });
});

pins.post("/channels/:c/pins/ack", (c) => {
  const account = currentAccount(c);
  const channel = requestedChannel(c, account.user.id);
  const { last_pin_timestamp } = channel.record;
  account.readStates.set(channel.record.id, { ...readStateOf(account, channel), last_pin_timestamp });
  broadcast(only(account.user.id), "CHANNEL_PINS_ACK", { channel_id: channel.record.id, last_pin_timestamp });
  return noContent(c);
});

pins.on(["PUT", "DELETE"], "/channels/:c/pins/:m", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  demand(id, "PIN_MESSAGES", channel);
  demandNotBlocked(id, channel);
  const isPinned = c.req.method === "PUT";
  if (isPinned) pin(channel, message, id);
  else unpin(channel, message);
  const guild = guildOf(channel);
  const options = { channel_id: channel.record.id, message_id: message.id };
  if (guild)
    addAuditEntry(c, guild, id, isPinned ? "messagePinned" : "messageUnpinned", {
      target_id: message.authorId,
      options,
    });
  return noContent(c);
});
