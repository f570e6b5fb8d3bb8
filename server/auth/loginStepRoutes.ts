import { Hono } from "hono";
import { streamSSE } from "hono/streaming";
import * as v from "valibot";
import { badField } from "../http/refusal.ts";
import { bodyOf, noContent, parseBody } from "../http/request.ts";
import { sendSmsCode } from "./codes.ts";
import { openLink, sendLink } from "./mailedLinks.ts";
import { authenticationOptions, verifyPasskey } from "./passkeys.ts";
import { isRightCode } from "./sudo.ts";
import { redeem, ticketNamed } from "./tickets.ts";

/** Login steps after the password: a second factor, or a confirmation by mail. */
export const loginSteps = new Hono();

const MFA = "/auth/login/mfa";

loginSteps.post(`${MFA}/sms/send`, async (c) => {
  const { account } = ticketNamed((await bodyOf(c)).ticket);
  account.smsCode = sendSmsCode(account.user.phone ?? "", "login");
  return noContent(c);
});

loginSteps.post(`${MFA}/:method{totp|sms}`, async (c) => {
  const { code, ticket, invite_code } = await parseBody(
    c,
    v.object({ code: v.string(), ticket: v.string(), invite_code: v.nullish(v.string()) }),
  );
  const method = c.req.param("method") as "totp" | "sms";
  if (!isRightCode(ticketNamed(ticket).account, method, code)) {
    throw badField("code", "This code is wrong or too old.");
  }
  return c.json(redeem(ticket, invite_code));
});

loginSteps.post(`${MFA}/webauthn/authentication-options`, async (c) =>
  c.json(authenticationOptions(ticketNamed((await bodyOf(c)).ticket).account)),
);

loginSteps.post(`${MFA}/webauthn`, async (c) => {
  const { response, challenge, ticket, invite_code } = await bodyOf(c);
  const owner = verifyPasskey(response, String(challenge));
  if (owner !== ticketNamed(ticket).account) throw badField("code", "This passkey belongs to another account.");
  return c.json(redeem(ticket, invite_code));
});

loginSteps.post("/auth/ip-authorization/resend", async (c) => {
  const ticket = String((await bodyOf(c)).ticket);
  sendLink("authorize-ip", ticketNamed(ticket).account, { ticket });
  return noContent(c);
});

loginSteps.post("/auth/authorize-ip", async (c) => {
  const { ticket } = openLink("authorize-ip", (await bodyOf(c)).token);
  const { account, confirmation } = ticketNamed(ticket);
  account.mustConfirmLogin = false;
  confirmation.resolve();
  return noContent(c);
});

/**
 * Sends the new login once the user has confirmed it by mail. The client listens with an EventSource, which can't send
 * headers, so the ticket is in the query.
 */
export const confirmations = new Hono();

confirmations.get("/api/auth/ip-authorization/stream", (c) => {
  const ticket = c.req.query("ticket");
  const { confirmation } = ticketNamed(ticket);
  return streamSSE(c, async (stream) => {
    const isGone = new Promise<true>((resolve) => stream.onAbort(() => resolve(true)));
    if (await Promise.race([isGone, confirmation.promise])) return;
    await stream.writeSSE({ data: JSON.stringify(redeem(ticket)) });
  });
});
