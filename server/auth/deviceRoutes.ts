import { Hono } from "hono";
import * as v from "valibot";
import type { AuthSession } from "../../src/core/wire/account.ts";
import { Refusal } from "../http/refusal.ts";
import { bodyOf, currentLogin, deviceOf, noContent, parseBody, parseField } from "../http/request.ts";
import { isoTime } from "../ids.ts";
import { randomCode } from "./codes.ts";
import { type Device, endLogin, findLogin, loginsOf } from "./logins.ts";
import { completeLogin } from "./tickets.ts";

/** The account's logins, and the handoff of a login from a browser to the app. */
export const devices = new Hono();

devices.get("/auth/sessions", (c) => {
  const logins = loginsOf(currentLogin(c).userId)
    .filter(({ isReplaced }) => !isReplaced)
    .sort((a, b) => b.lastUsedAt - a.lastUsedAt);
  return c.json(
    logins.map(
      ({ hash, lastUsedAt, os, platform }): AuthSession => ({
        id: hash,
        approx_last_used_at: isoTime(lastUsedAt),
        client_os: os,
        client_platform: platform === "desktop" ? "Nembra Desktop" : "Nembra Web",
        client_location: "This machine",
      }),
    ),
  );
});

devices.post("/auth/sessions/logout", async (c) => {
  const hashes = parseField(await bodyOf(c), "session_id_hashes", v.array(v.string()));
  for (const login of loginsOf(currentLogin(c).userId)) if (hashes.includes(login.hash)) endLogin(login);
  return noContent(c);
});

const HANDOFF_MS = 300_000;

interface Handoff {
  device: Device;
  until: number;
  userId?: string;
}
const handoffs = new Map<string, Handoff>();

devices.post("/auth/handoff/initiate", (c) => {
  const code = randomCode(8);
  handoffs.set(code, { device: deviceOf(c), until: Date.now() + HANDOFF_MS });
  return c.json({ code });
});

devices.post("/auth/handoff/complete", async (c) => {
  const { code, token, user_id } = await parseBody(
    c,
    v.object({ code: v.string(), token: v.string(), user_id: v.string() }),
  );
  const handoff = handoffs.get(code.toUpperCase());
  const login = findLogin(token);
  if (!handoff || handoff.until < Date.now() || !login || login.userId !== user_id)
    throw new Refusal(400, "INVALID_HANDOFF_CODE", "This code is wrong or has expired.");
  handoff.userId = login.userId;
  return noContent(c);
});

/** The app polls this route. Once the browser has approved, one request returns a new login for the app. */
export const handoffStatus = new Hono();

handoffStatus.get("/auth/handoff/:code/status", (c) => {
  const code = c.req.param("code").toUpperCase();
  const handoff = handoffs.get(code);
  if (!handoff || handoff.until < Date.now()) return c.json({ status: "expired" });
  if (!handoff.userId) return c.json({ status: "pending" });
  handoffs.delete(code);
  return c.json({ status: "completed", ...completeLogin(handoff.userId, handoff.device) });
});
