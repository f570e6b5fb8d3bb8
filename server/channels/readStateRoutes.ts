import { Hono } from "hono";
import * as v from "valibot";
import { canSee } from "../guilds/permissions.ts";
import { currentAccount, noContent, parseBody, parseField, requestedChannel } from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { state } from "../state.ts";
import { acknowledge } from "./readStates.ts";

export const readStates = new Hono();

readStates.post("/channels/:c/messages/:m/ack", async (c) => {
  const account = currentAccount(c);
  const channel = requestedChannel(c, account.user.id);
  const { manual, mention_count } = await parseBody(
    c,
    v.object({ manual: v.nullish(v.boolean()), mention_count: v.nullish(field.integer(0, 1_000_000), 0) }),
  );
  const messageId = parseField({ message_id: c.req.param("m") }, "message_id", field.id);
  acknowledge(account, channel, messageId, manual ? mention_count : undefined);
  return noContent(c);
});

/** Deletes the read state, also of a channel that no longer exists. */
readStates.delete("/channels/:c/messages/ack", (c) => {
  currentAccount(c).readStates.delete(c.req.param("c"));
  return noContent(c);
});

readStates.post("/read-states/ack-bulk", async (c) => {
  const account = currentAccount(c);
  const acks = v.array(v.object({ channel_id: field.id, message_id: field.id }));
  const { read_states } = await parseBody(
    c,
    v.object({ read_states: v.pipe(acks, v.maxLength(100, "Send at most 100 at once.")) }),
  );
  for (const { channel_id, message_id } of read_states) {
    const channel = state.channels.get(channel_id);
    if (channel && canSee(account.user.id, channel)) acknowledge(account, channel, message_id);
  }
  return noContent(c);
});
