import { Hono } from "hono";
import { randomCode } from "../auth/codes.ts";
import { isoTime } from "../ids.ts";
import { hashOf, storeFile } from "../media/files.ts";
import type { Account } from "../state.ts";
import { badField, notFound, Refusal } from "./refusal.ts";
import { bodyOf, currentAccount, noContent, textIn } from "./request.ts";

/** Shared themes and beta codes. */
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
  const code = { code: `${randomCode(4)}-${randomCode(4)}`, created_at: isoTime(), redeemed_at: null, redeemer: null };
  account.betaCodes.push(code);
  return c.json(code);
});

extras.delete(`${CODES}/:code`, (c) => {
  const account = currentAccount(c);
  account.betaCodes = account.betaCodes.filter((one) => one.code !== c.req.param("code") || !isOpen(one));
  return noContent(c);
});
