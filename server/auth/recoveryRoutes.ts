import { Hono } from "hono";
import { type Body, bodyOf, deviceOf, noContent, textIn } from "../http/request.ts";
import { state } from "../state.ts";
import { findByEmail, PASSWORD_LENGTH, setPassword } from "../users/accounts.ts";
import { endLogin, loginsOf } from "./logins.ts";
import { openLink, sendLink } from "./mailedLinks.ts";
import { completeLogin } from "./tickets.ts";

/** Password reset and account recovery. */
export const recovery = new Hono();

recovery.post("/auth/forgot", async (c) => {
  const account = findByEmail(textIn(await bodyOf(c), "email", [1, 254]) ?? "");
  // Unknown addresses get the same answer, so that accounts can't be enumerated.
  if (account) sendLink("reset-password", account);
  return noContent(c);
});

recovery.post("/auth/reset", async (c) => {
  const body = await bodyOf(c);
  const password = newPasswordIn(body);
  const { userId } = openLink("reset-password", body.token);
  const account = state.accounts.get(userId)!;
  setPassword(account, password);
  for (const login of loginsOf(userId)) endLogin(login);
  // With an authenticator app, the link doesn't sign in: another person who reads the user's mail still lacks the app.
  // With other second factors, the link signs in: the account may have no backup codes to sign in with.
  return account.totpSecret ? noContent(c) : c.json(completeLogin(userId, deviceOf(c)));
});

recovery.post("/auth/email-revert", async (c) => {
  const body = await bodyOf(c);
  const password = newPasswordIn(body);
  const { userId, email } = openLink("email-changed", body.token);
  const account = state.accounts.get(userId)!;
  setPassword(account, password);
  // An attacker who has changed the address may also have added second factors, so all of them are removed.
  Object.assign(account, { totpSecret: null, smsFactor: false, passkeys: [], backupCodes: [] });
  Object.assign(account.user, { email, verified: true, phone: null, mfa_enabled: false, authenticator_types: [] });
  for (const login of loginsOf(userId)) endLogin(login);
  return c.json(completeLogin(userId, deviceOf(c)));
});

const newPasswordIn = (body: Body): string => textIn({ password: body.password ?? "" }, "password", PASSWORD_LENGTH)!;
