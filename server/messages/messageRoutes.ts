/*
 * Handles reading, sending, editing and deleting messages, as well as typing. Each handler first
 * finds the account, then the channel as that user may request it, then the message, and checks
 * rights before it changes anything. The changes themselves go through `sendMessage`,
 * `updateMessage` and `deleteMessages`; the routes parse, check and shape the answer with
 * `messageView`, which gets the id of the user who asks.
 */
import { Hono } from "hono";
import { DELETABLE_MESSAGE_TYPES, MessageFlags } from "../../src/core/api/constants.ts";
import { addAuditEntry } from "../guilds/auditLog.ts";
import { demand, guildOf, may } from "../guilds/permissions.ts";
import { demandCanSend, demandCanWrite } from "../guilds/rules.ts";
import { badField, forbidden } from "../http/refusal.ts";
import {
  bodyOf,
  currentAccount,
  noContent,
  numberIn,
  requestedChannel,
  requestedMessage,
  textIn,
} from "../http/request.ts";
import { isoTime } from "../ids.ts";
import type { StoredChannel, StoredMessage } from "../state.ts";
import { messageView } from "../views.ts";
import { preview } from "./links.ts";
import { deleteMessages, sendMessage, startTyping, updateMessage } from "./messages.ts";
import { findByNonce, rememberNonce } from "./nonces.ts";
import { allowedMentions, parseMessageRequest } from "./parseMessageRequest.ts";
import { history, mentionsIn } from "./storedMessages.ts";

export const messageRoutes = new Hono();

messageRoutes.get("/channels/:c/messages", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  // A list without the right to read history is empty, whereas the route for a single message
  // refuses.
  if (!may(id, "READ_MESSAGE_HISTORY", channel)) return c.json([]);
  const { limit, ...where } = c.req.query();
  // The limit stays within 1 to 100: 500 becomes 100 and -3 becomes 1, while 0 or a word falls
  // back to 50.
  const page = history(channel, { ...where, limit: Math.min(Math.max(Number(limit ?? 50) || 50, 1), 100) });
  return c.json(page.map((message) => messageView(message, id)));
});

messageRoutes.get("/channels/:c/messages/:m", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  demand(id, "READ_MESSAGE_HISTORY", channel);
  return c.json(messageView(requestedMessage(c, channel), id));
});

messageRoutes.post("/channels/:c/messages", async (c) => {
  const account = currentAccount(c);
  const { id } = account.user;
  const channel = requestedChannel(c, id);
  const nonce = textIn(await bodyOf(c), "nonce", [1, 32]);
  const answer = (message: StoredMessage) => c.json({ ...messageView(message, id), nonce });
  // This comes before the checks: slowmode would refuse the repeated request for a message that has been sent.
  const earlier = findByNonce(channel, id, nonce);
  if (earlier) return answer(earlier);
  demandCanSend(account, channel);
  const input = await parseMessageRequest(c, account, channel);
  // Reading the files takes time. An earlier request with the same nonce may have finished meanwhile.
  const concurrent = findByNonce(channel, id, nonce);
  // From this lookup to `rememberNonce` nothing is awaited, so no other request can slip in
  // between and send the message twice. Keep it that way.
  if (concurrent) return answer(concurrent);
  const message = sendMessage(channel, id, input);
  if (nonce) rememberNonce(channel, message, nonce);
  // The answer doesn't wait for the previews. They reach the message by a later update, and a
  // failure is only logged.
  if (may(id, "EMBED_LINKS", channel)) preview(channel, message).catch(console.error);
  return answer(message);
});

messageRoutes.patch("/channels/:c/messages/:m", async (c) => {
  const account = currentAccount(c);
  const { id, premium_type } = account.user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  const body = await bodyOf(c);
  const content = textIn(body, "content", [0, premium_type ? 4000 : 2000])?.trim();
  // Changes are collected and applied in one go at the end, so a request refused halfway leaves
  // the message as it was.
  const changes: Partial<StoredMessage> = {};
  if (content !== undefined) {
    // Nobody else may change the text, whatever rights they have. Only the embeds can be hidden by
    // others, further below.
    if (message.authorId !== id) throw forbidden();
    demandCanWrite(account, channel);
    if (!content && !message.attachments.length) throw badField("content", "A message needs some text or a file.");
    const mentions = allowedMentions(content, account, channel);
    // A user who is mentioned, but not in the old text, wrote the message that this one replies to.
    const named = mentionsIn(message.content).mentionIds;
    // Example: the old text names A, and `mentionIds` holds A and B. B is then the author replied
    // to and stays mentioned, while A stays only if the new text names A again.
    const answered = message.mentionIds.filter((one) => !named.includes(one));
    const mentionIds = [...new Set([...mentions.mentionIds, ...answered])];
    Object.assign(changes, mentions, { mentionIds, content, edited_timestamp: isoTime() });
  }
  const flags = numberIn(body, "flags", [0, 2 ** 31]);
  // The XOR leaves the bit set only if the request would change it, so sending back the present
  // flags needs no right.
  if (flags !== undefined && (flags ^ message.flags) & MessageFlags.SUPPRESS_EMBEDS) {
    if (message.authorId !== id) demand(id, "MANAGE_MESSAGES", channel);
    // Copies this one bit from the request; all other flags keep their stored values.
    changes.flags = (message.flags & ~MessageFlags.SUPPRESS_EMBEDS) | (flags & MessageFlags.SUPPRESS_EMBEDS);
  }
  updateMessage(channel, message, changes);
  return c.json(messageView(message, id));
});

messageRoutes.delete("/channels/:c/messages/:m", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  if (!DELETABLE_MESSAGE_TYPES.has(message.type)) throw forbidden();
  demandCanDelete(id, channel, message);
  deleteMessages(channel, [message]);
  const guild = guildOf(channel);
  const options = { channel_id: channel.record.id, message_id: message.id };
  // Authors who delete their own messages leave no audit entry, and neither do deletions outside a
  // guild.
  if (guild && message.authorId !== id)
    addAuditEntry(c, guild, id, "messageDeleted", { target_id: message.authorId, options });
  return noContent(c);
});

/** Throws unless the user is the author or, in a guild, has MANAGE_MESSAGES. */
function demandCanDelete(userId: string, channel: StoredChannel, message: StoredMessage): void {
  if (message.authorId === userId) return;
  if (!guildOf(channel)) throw forbidden();
  demand(userId, "MANAGE_MESSAGES", channel);
}

messageRoutes.delete("/channels/:c/messages/:m/attachments/:attachment", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  if (message.authorId !== id) throw forbidden();
  // An unknown id removes nothing, and the request still succeeds.
  const attachments = message.attachments.filter((file) => file.id !== c.req.param("attachment"));
  // A message can't be left empty: removing its last file when it has no text deletes the message
  // itself.
  if (attachments.length || message.content) updateMessage(channel, message, { attachments });
  else deleteMessages(channel, [message]);
  return noContent(c);
});

messageRoutes.post("/channels/:c/typing", (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  demand(id, "SEND_MESSAGES", channel);
  startTyping(channel, id);
  return noContent(c);
});
