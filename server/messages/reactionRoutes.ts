import { type Context, Hono } from "hono";
import { DisabledOperation } from "../../src/core/api/constants.ts";
import type { ReactionEmoji } from "../../src/core/wire/messages.ts";
import { demand, guildOf } from "../guilds/permissions.ts";
import { demandNotBlocked, isTimedOut } from "../guilds/rules.ts";
import { Refusal } from "../http/refusal.ts";
import { currentAccount, noContent, requestedChannel, requestedMessage } from "../http/request.ts";
import { state } from "../state.ts";
import { userView } from "../views.ts";
import { clearReactions, react, reactionOf, unreact } from "./messages.ts";

export const reactions = new Hono();

const MAX_KINDS = 20;
const PATH = "/channels/:c/messages/:m/reactions";

/** Reads the emoji from the path: a Unicode emoji, or `name:id` for a custom one. */
function requestedEmoji(c: Context): ReactionEmoji {
  const text = c.req.param("emoji") ?? "";
  const [, name, id] = /^(.+):(\d+)$/.exec(text) ?? [];
  if (!name || !id) return { id: null, name: text, animated: false };
  const known = [...state.guilds.values()].flatMap(({ emojis }) => emojis).find((emoji) => emoji.id === id);
  return { id, name: known?.name ?? name, animated: known?.animated ?? false };
}

reactions.get(`${PATH}/:emoji`, (c) => {
  const message = requestedMessage(c, requestedChannel(c, currentAccount(c).user.id));
  const limit = Math.min(Number(c.req.query("limit") ?? 100) || 100, 100);
  return c.json((reactionOf(message, requestedEmoji(c))?.userIds ?? []).slice(0, limit).map(userView));
});

reactions.put(`${PATH}/:emoji/@me`, (c) => {
  const { id, premium_type } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  const emoji = requestedEmoji(c);
  demandNotBlocked(id, channel);
  const guild = guildOf(channel);
  if (guild && isTimedOut(guild, id))
    throw new Refusal(403, "COMMUNICATION_DISABLED", "You are on timeout and can't react yet.");
  if ((guild?.record.disabled_operations ?? 0) & DisabledOperation.REACTIONS)
    throw new Refusal(403, "FEATURE_TEMPORARILY_DISABLED", "Nobody can react here at the moment.");
  if (!reactionOf(message, emoji)) {
    demand(id, "ADD_REACTIONS", channel);
    const isForeign = emoji.id && !guild?.emojis.some((own) => own.id === emoji.id);
    if (isForeign) demand(id, "USE_EXTERNAL_EMOJIS", channel);
    if (isForeign && !premium_type)
      throw new Refusal(403, "PREMIUM_REQUIRED", "Emoji of other communities need a premium account.");
    if (message.reactions.length >= MAX_KINDS)
      throw new Refusal(400, "MAX_REACTIONS", `A message takes at most ${MAX_KINDS} different reactions.`);
  }
  react(channel, message, id, emoji);
  return noContent(c);
});

reactions.delete(`${PATH}/:emoji/:u`, (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  const who = c.req.param("u");
  if (who !== "@me" && who !== id) demand(id, "MANAGE_MESSAGES", channel);
  unreact(channel, message, who === "@me" ? id : who, requestedEmoji(c));
  return noContent(c);
});

reactions.delete(PATH, (c) => {
  const { id } = currentAccount(c).user;
  const channel = requestedChannel(c, id);
  const message = requestedMessage(c, channel);
  demand(id, "MANAGE_MESSAGES", channel);
  clearReactions(channel, message);
  return noContent(c);
});
