import { type Context, Hono } from "hono";
import type { ReactionEmoji } from "../../src/core/wire.ts";
import { asker, nothing, postAsked, roomAsked } from "../http/request.ts";
import { clearReactions, react, reactionOf, unreact } from "./messages.ts";
import { communityOf, demand } from "../guilds/permissions.ts";
import { Refusal } from "../http/refusal.ts";
import { isTimedOut } from "../guilds/rules.ts";
import { state } from "../state.ts";
import { userView } from "../views.ts";

export const reactions = new Hono();

const MAX_KINDS = 20;
const PATH = "/channels/:c/messages/:m/reactions";

/** A character sequence, or `name:id` of a community's own. */
function emojiAsked(c: Context): ReactionEmoji {
  const text = c.req.param("emoji") ?? "";
  const [, name, id] = /^(.+):(\d+)$/.exec(text) ?? [];
  if (!name || !id) return { id: null, name: text, animated: false };
  const known = [...state.communities.values()].flatMap(({ emojis }) => emojis).find((emoji) => emoji.id === id);
  return { id, name: known?.name ?? name, animated: known?.animated ?? false };
}

reactions.get(`${PATH}/:emoji`, (c) => {
  const post = postAsked(c, roomAsked(c, asker(c).user.id));
  const limit = Math.min(Number(c.req.query("limit") ?? 100) || 100, 100);
  return c.json((reactionOf(post, emojiAsked(c))?.userIds ?? []).slice(0, limit).map(userView));
});

reactions.put(`${PATH}/:emoji/@me`, (c) => {
  const { id, premium_type } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  const emoji = emojiAsked(c);
  const community = communityOf(room);
  if (community && isTimedOut(community, id))
    throw new Refusal(403, "COMMUNICATION_DISABLED", "You are on timeout and can't react yet.");
  if ((community?.guild.disabled_operations ?? 0) & 32)
    throw new Refusal(403, "FEATURE_TEMPORARILY_DISABLED", "Nobody can react here at the moment.");
  if (!reactionOf(post, emoji)) {
    demand(id, "ADD_REACTIONS", room);
    const isForeign = emoji.id && !community?.emojis.some((own) => own.id === emoji.id);
    if (isForeign) demand(id, "USE_EXTERNAL_EMOJIS", room);
    if (isForeign && !premium_type)
      throw new Refusal(403, "PREMIUM_REQUIRED", "Emoji of other communities need a premium account.");
    if (post.reactions.length >= MAX_KINDS)
      throw new Refusal(400, "MAX_REACTIONS", `A message takes at most ${MAX_KINDS} different reactions.`);
  }
  react(room, post, id, emoji);
  return nothing(c);
});

reactions.delete(`${PATH}/:emoji/:u`, (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  const who = c.req.param("u");
  if (who !== "@me" && who !== id) demand(id, "MANAGE_MESSAGES", room);
  unreact(room, post, who === "@me" ? id : who, emojiAsked(c));
  return nothing(c);
});

reactions.delete(`${PATH}/:emoji?`, (c) => {
  const { id } = asker(c).user;
  const room = roomAsked(c, id);
  const post = postAsked(c, room);
  demand(id, "MANAGE_MESSAGES", room);
  clearReactions(room, post, c.req.param("emoji") ? emojiAsked(c) : undefined);
  return nothing(c);
});
