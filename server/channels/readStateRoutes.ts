import { Hono } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import { canSee } from "../guilds/permissions.ts";
import { badField } from "../http/refusal.ts";
import { bodyOf, currentAccount, nothing, requestedChannel } from "../http/request.ts";
import { state } from "../state.ts";
import { acknowledge } from "./readStates.ts";

export const readStates = new Hono();

readStates.post("/channels/:c/messages/:m/ack", async (c) => {
  const account = currentAccount(c);
  const channel = requestedChannel(c, account.user.id);
  const { manual, mention_count } = await bodyOf(c);
  acknowledge(account, channel, c.req.param("m"), manual ? Number(mention_count ?? 0) : undefined);
  return nothing(c);
});

/** The channel may be gone: what is left of it in the account goes, too. */
readStates.delete("/channels/:c/messages/ack", (c) => {
  currentAccount(c).readStates.delete(c.req.param("c"));
  return nothing(c);
});

readStates.post("/read-states/ack-bulk", async (c) => {
  const account = currentAccount(c);
  const { read_states } = await bodyOf(c);
  const entries = read_states as { channel_id: Id; message_id: Id }[];
  if (!Array.isArray(entries) || entries.length > 100) throw badField("read_states", "Send at most 100 at once.");
  for (const { channel_id, message_id } of entries) {
    const channel = state.channels.get(channel_id);
    if (channel && canSee(account.user.id, channel)) acknowledge(account, channel, message_id);
  }
  return nothing(c);
});
