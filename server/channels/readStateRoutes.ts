import { Hono } from "hono";
import type { Id } from "../../src/core/wire.ts";
import { asker, bodyOf, nothing, roomAsked } from "../http/request.ts";
import { canSee } from "../guilds/permissions.ts";
import { acknowledge } from "./readStates.ts";
import { badField } from "../http/refusal.ts";
import { state } from "../state.ts";

export const readStates = new Hono();

readStates.post("/channels/:c/messages/:m/ack", async (c) => {
  const account = asker(c);
  const room = roomAsked(c, account.user.id);
  const { manual, mention_count } = await bodyOf(c);
  acknowledge(account, room, c.req.param("m"), manual ? Number(mention_count ?? 0) : undefined);
  return nothing(c);
});

/** The channel may be gone: what is left of it in the account goes, too. */
readStates.delete("/channels/:c/messages/ack", (c) => {
  asker(c).readStates.delete(c.req.param("c"));
  return nothing(c);
});

readStates.post("/read-states/ack-bulk", async (c) => {
  const account = asker(c);
  const { read_states } = await bodyOf(c);
  const entries = read_states as { channel_id: Id; message_id: Id }[];
  if (!Array.isArray(entries) || entries.length > 100) throw badField("read_states", "Send at most 100 at once.");
  for (const { channel_id, message_id } of entries) {
    const room = state.rooms.get(channel_id);
    if (room && canSee(account.user.id, room)) acknowledge(account, room, message_id);
  }
  return nothing(c);
});
