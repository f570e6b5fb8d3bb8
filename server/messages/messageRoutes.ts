import { Hono } from "hono";
import { allowedMentions, draftFrom } from "./parseMessageRequest.ts";
import { asker, bodyOf, nothing, postAsked, roomAsked, textIn } from "../http/request.ts";
import { isoTime } from "../ids.ts";
import { preview } from "./links.ts";
import { note } from "../guilds/auditLog.ts";
import { deleteMessages, sendMessage, startTyping, updateMessage } from "./messages.ts";
import { communityOf, demand, may } from "../guilds/permissions.ts";
import { history } from "./storedMessages.ts";
import { badField, forbidden } from "../http/refusal.ts";
import { demandVoice } from "../guilds/rules.ts";
import type { Post, Room } from "../state.ts";
import { messageView } from "../views.ts";

export const messages = new Hono();

const DELETABLE = [0, 6, 7, 19];
const NO_EMBEDS = 4;

messages.get("/channels/:c/messages", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  if (!may(id, "READ_MESSAGE_HISTORY", room)) return c.json([]);
  const { limit, ...where } = c.req.query();
  const page = history(room, { ...where, limit: Math.min(Math.max(Number(limit ?? 50) || 50, 1), 100) });
  return c.json(page.map((post) => messageView(post, id)));
});

messages.get("/channels/:c/messages/:m", (c) => {
  const { id } = asker(c).user;
  return c.json(messageView(postAsked(c, roomAsked(c, id)), id));
});

messages.post("/channels/:c/messages", async (c) => {
  const account = asker(c);
  const room = roomAsked(c, account.user.id);
  demandVoice(account, room);
  const draft = await draftFrom(c, account, room);
  const post = sendMessage(room, account.user.id, draft);
  if (may(account.user.id, "EMBED_LINKS", room)) preview(room, post).catch(console.error);
  return c.json({ ...messageView(post, account.user.id), ...(draft.nonce && { nonce: draft.nonce }) });
});

messages.patch("/channels/:c/messages/:m", async (c) => {
  const account = asker(c);
  const { id, premium_type } = account.user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  const body = await bodyOf(c);
  const content = textIn(body, "content", [0, premium_type ? 4000 : 2000])?.trim();
  const changes: Partial<Post> = {};
  if (content !== undefined) {
    if (post.authorId !== id) throw forbidden();
    if (!content && !post.attachments.length) throw badField("content", "A message needs some text or a file.");
    Object.assign(changes, allowedMentions(content, account, room), { content, edited_timestamp: isoTime() });
  }
  if (typeof body.flags === "number" && (body.flags ^ post.flags) & NO_EMBEDS) {
    if (post.authorId !== id) demand(id, "MANAGE_MESSAGES", room);
    changes.flags = (post.flags & ~NO_EMBEDS) | (body.flags & NO_EMBEDS);
  }
  updateMessage(room, post, changes);
  return c.json(messageView(post, id));
});

messages.delete("/channels/:c/messages/:m", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  if (!DELETABLE.includes(post.type)) throw forbidden();
  demandHold(id, room, post);
  deleteMessages(room, [post]);
  const community = communityOf(room);
  const options = { channel_id: room.channel.id, message_id: post.id };
  if (community && post.authorId !== id)
    note(c, community, id, "messageDeleted", { target_id: post.authorId, options });
  return nothing(c);
});

/** One's own messages, and in communities those one keeps order over. */
function demandHold(userId: string, room: Room, post: Post): void {
  if (post.authorId === userId) return;
  if (!communityOf(room)) throw forbidden();
  demand(userId, "MANAGE_MESSAGES", room);
}

messages.delete("/channels/:c/messages/:m/attachments/:attachment", (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  if (post.authorId !== id) throw forbidden();
  const attachments = post.attachments.filter((file) => file.id !== c.req.param("attachment"));
  if (attachments.length || post.content) updateMessage(room, post, { attachments });
  else deleteMessages(room, [post]);
  return nothing(c);
});

messages.post("/channels/:c/typing", (c) => {
  const { id } = asker(c).user;
  startTyping(roomAsked(c, id), id);
  return nothing(c);
});
