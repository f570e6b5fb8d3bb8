import { Hono } from "hono";
import { word } from "../auth/codes.ts";
import { isoTime } from "../ids.ts";
import { hashOf, storeFile } from "../media/files.ts";
import { type Account, state } from "../state.ts";
import { badField, notFound, Refusal } from "./refusal.ts";
import { bodyOf, currentAccount, nothing, textIn } from "./request.ts";

/** Shared themes, beta codes and push subscriptions. */
export const extras = new Hono();

extras.post("/users/@me/themes", async (c) => {
  currentAccount(c);
  const css = textIn(await bodyOf(c), "css", [1, 100_000]);
  if (!css) throw badField("css", "The theme is empty.");
  const id = hashOf(css).slice(0, 16);
  storeFile(`themes/${id}.css`, "text/css", new Uint8Array(Buffer.from(css)));
  return c.json({ id });
});

extras.get("/streams/:key/preview", () => {
  throw notFound("A preview of this stream");
});

// ---- beta codes

const WEEK = 7 * 86_400_000;
const CODES = "/users/@me/beta-codes";
const isOpen = ({ redeemed_at }: { redeemed_at: string | null }) => redeemed_at === null;

const allowanceOf = ({ betaCodes }: Account) => {
  const recent = betaCodes.filter(({ created_at }) => Date.parse(created_at) > Date.now() - WEEK);
  const first = recent[0]?.created_at;
  const left = Math.min(3 - recent.length, 6 - betaCodes.filter(isOpen).length);
  return { allowance: Math.max(left, 0), next_reset_at: first ? isoTime(Date.parse(first) + WEEK) : null };
};

extras.get(CODES, (c) => {
  const account = currentAccount(c);
  return c.json({ beta_codes: account.betaCodes, ...allowanceOf(account) });
});

extras.post(CODES, (c) => {
  const account = currentAccount(c);
  if (allowanceOf(account).allowance === 0)
    throw new Refusal(400, "MAX_BETA_CODES", "You can't make more codes this week.");
  const code = { code: `${word(4)}-${word(4)}`, created_at: isoTime(), redeemed_at: null, redeemer: null };
  account.betaCodes.push(code);
  return c.json(code);
});

extras.delete(`${CODES}/:code`, (c) => {
  const account = currentAccount(c);
  account.betaCodes = account.betaCodes.filter((one) => one.code !== c.req.param("code") || !isOpen(one));
  return nothing(c);
});

// ---- push subscriptions

extras.post("/users/@me/push/subscribe", async (c) => {
  const { id } = currentAccount(c).user;
  const { endpoint, token, user_agent } = await bodyOf(c);
  const target = String(endpoint ?? token ?? "");
  if (!target) throw badField("endpoint", "The address for notifications is missing.");
  const subscription_id = hashOf(id + target);
  state.subscriptions.set(subscription_id, { userId: id, user_agent: String(user_agent ?? "") });
  return c.json({ subscription_id });
});

extras.get("/users/@me/push/subscriptions", (c) => {
  const { id } = currentAccount(c).user;
  const own = [...state.subscriptions].filter(([, { userId }]) => userId === id);
  return c.json({ subscriptions: own.map(([subscription_id, { user_agent }]) => ({ subscription_id, user_agent })) });
});

extras.delete("/users/@me/push/subscriptions/:subscription", (c) => {
  const key = c.req.param("subscription");
  if (state.subscriptions.get(key)?.userId === currentAccount(c).user.id) state.subscriptions.delete(key);
  return nothing(c);
});
