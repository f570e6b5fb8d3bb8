import { Hono } from "hono";
import { badField, Refusal } from "../http/refusal.ts";
import { bodyOf, currentLogin, deviceOf, noContent, textIn } from "../http/request.ts";
import { findByEmail } from "../users/accounts.ts";
import { endLogin } from "./logins.ts";
import { sendLink } from "./mailedLinks.ts";
import { authenticationOptions, verifyPasskey } from "./passkeys.ts";
import { hasFactor } from "./sudo.ts";
import { completeLogin, openTicket } from "./tickets.ts";

/** Login and logout. */
export const auth = new Hono();

auth.post("/auth/login", async (c) => {
  const body = await bodyOf(c);
  const account = findByEmail(textIn(body, "email", [1, 254]) ?? "");
  if (!account || account.password !== body.password) throw badField("password", "E-mail or password is wrong.");

  const { id, email } = account.user;
  if (account.mustConfirmLogin) {
    const ticket = openTicket(id, deviceOf(c));
    sendLink("authorize-ip", account, { ticket });
    const details = { ticket, email, resend_available_in: 30 };
    throw new Refusal(403, "IP_AUTHORIZATION_REQUIRED", "Confirm this place by the mail we sent you.", details);
  }
  if (!hasFactor(account)) return c.json(completeLogin(id, deviceOf(c), body.invite_code));
  const { totpSecret, smsFactor: sms, passkeys } = account;
  const methods = { totp: Boolean(totpSecret), sms, webauthn: passkeys.length > 0 };
  return c.json({ mfa: true, ticket: openTicket(id, deviceOf(c)), ...methods });
});

auth.post("/auth/webauthn/authentication-options", (c) => c.json(authenticationOptions()));

auth.post("/auth/webauthn/authenticate", async (c) => {
  const { response, challenge, invite_code } = await bodyOf(c);
  const account = verifyPasskey(response, String(challenge));
  return c.json(completeLogin(account.user.id, deviceOf(c), invite_code));
});

auth.post("/auth/logout", (c) => {
  endLogin(currentLogin(c));
  return noContent(c);
});
