import { randomBytes } from "node:crypto";
import { Hono } from "hono";
import * as v from "valibot";
import type { Id } from "../../src/core/wire/common.ts";
import { badField, notFound, Refusal } from "../http/refusal.ts";
import { bodyOf, currentAccount, flagIn, noContent, parseField, textIn } from "../http/request.ts";
import { type Account, state } from "../state.ts";
import { findByEmail } from "../users/accounts.ts";
import { meetRequiredActions } from "../users/requiredActions.ts";
import { broadcastUser } from "../users/users.ts";
import { nextSending, randomCode, sendMailCode, sendSmsCode } from "./codes.ts";
import { addPasskey, authenticationOptions, registrationOptions } from "./passkeys.ts";
import { hasFactor, sudoAccount } from "./sudo.ts";
import { isCurrent } from "./totp.ts";

/** Second factors, phone number and e-mail address. */
export const security = new Hono();

const FACTORS = "/users/@me/mfa";

function broadcastFactors(account: Account): void {
  const { totpSecret, smsFactor, passkeys, user } = account;
  user.mfa_enabled = hasFactor(account);
  user.authenticator_types = [totpSecret, smsFactor, passkeys.length].flatMap((on, type) => (on ? [type] : []));
  if (!user.mfa_enabled) account.backupCodes = [];
  broadcastUser(account);
}

const newBackupCodes = () =>
  Array.from({ length: 10 }, () => ({ code: `${randomCode(4)}-${randomCode(4)}`.toLowerCase(), consumed: false }));

security.post(`${FACTORS}/totp/enable`, async (c) => {
  const { account, body } = await sudoAccount(c);
  const secret = parseField(body, "secret", v.string()).toUpperCase();
  if (!/^[A-Z2-7]{16,}$/.test(secret)) throw badField("secret", "This key isn't valid.");
  if (!isCurrent(secret, parseField(body, "code", v.string())))
    throw badField("code", "This code is wrong or too old.");
  account.totpSecret = secret;
  account.backupCodes = newBackupCodes();
  broadcastFactors(account);
  return c.json({ backup_codes: account.backupCodes });
});

security.post(`${FACTORS}/totp/disable`, async (c) => {
  const { account, body } = await sudoAccount(c);
  const code = parseField(body, "code", v.string()).toLowerCase();
  const isKnown = account.backupCodes.some((one) => one.code === code && !one.consumed);
  if (!account.totpSecret || !(isKnown || isCurrent(account.totpSecret, code)))
    throw badField("code", "This code is wrong or too old.");
  account.totpSecret = null;
  broadcastFactors(account);
  return noContent(c);
});

security.post(`${FACTORS}/sms/:way{enable|disable}`, async (c) => {
  const { account } = await sudoAccount(c);
  const isOn = c.req.param("way") === "enable";
  if (isOn && !account.user.phone) throw new Refusal(400, "PHONE_REQUIRED", "Add a phone number first.");
  account.smsFactor = isOn;
  if (isOn && account.backupCodes.length === 0) account.backupCodes = newBackupCodes();
  broadcastFactors(account);
  return noContent(c);
});

security.post(`${FACTORS}/backup-codes`, async (c) => {
  const { account, body } = await sudoAccount(c);
  if (flagIn(body, "regenerate") || account.backupCodes.length === 0) account.backupCodes = newBackupCodes();
  return c.json({ backup_codes: account.backupCodes });
});

const KEYS = `${FACTORS}/webauthn/credentials`;

security.get(KEYS, (c) => c.json(currentAccount(c).passkeys.map(({ publicKey: _, ...passkey }) => passkey)));

security.post(`${KEYS}/registration-options`, async (c) => c.json(registrationOptions((await sudoAccount(c)).account)));

security.post(KEYS, async (c) => {
  const { account, body } = await sudoAccount(c);
  const name = textIn(body, "name", [1, 64]) ?? "Passkey";
  addPasskey(account, body.response, String(body.challenge), name);
  broadcastFactors(account);
  return noContent(c);
});

const passkeyOf = ({ passkeys }: Account, id: string) => {
  const passkey = passkeys.find((one) => one.id === id);
  if (!passkey) throw notFound("This passkey");
  return passkey;
};

security.patch(`${KEYS}/:key`, async (c) => {
  const passkey = passkeyOf(currentAccount(c), c.req.param("key"));
  passkey.name = textIn(await bodyOf(c), "name", [1, 64]) ?? passkey.name;
  return noContent(c);
});

security.delete(`${KEYS}/:key`, async (c) => {
  const { account } = await sudoAccount(c);
  const passkey = passkeyOf(account, c.req.param("key"));
  account.passkeys = account.passkeys.filter((one) => one !== passkey);
  broadcastFactors(account);
  return noContent(c);
});

// ---- sudo

security.get("/users/@me/sudo/mfa-methods", (c) => {
  const account = currentAccount(c);
  const { totpSecret, smsFactor, passkeys } = account;
  return c.json({
    has_mfa: hasFactor(account),
    totp: Boolean(totpSecret),
    sms: smsFactor,
    webauthn: passkeys.length > 0,
  });
});

security.post("/users/@me/sudo/mfa/sms/send", (c) => {
  const account = currentAccount(c);
  account.smsCode = sendSmsCode(account.user.phone ?? "", "sudo");
  return noContent(c);
});

security.post("/users/@me/sudo/webauthn/authentication-options", (c) =>
  c.json(authenticationOptions(currentAccount(c))),
);

// ---- phone

const phoneCodes = new Map<Id, { phone: string; code: string }>();
const checkedPhones = new Map<string, { userId: Id; phone: string }>();

security.post("/users/@me/phone/send-verification", async (c) => {
  const { user } = currentAccount(c);
  const phone = parseField(await bodyOf(c), "phone", v.string()).replace(/(?!^\+)\D/g, "");
  if (!/^\+\d{7,15}$/.test(phone)) throw badField("phone", "This isn't a phone number.");
  phoneCodes.set(user.id, { phone, code: sendSmsCode(phone, "phone") });
  return noContent(c);
});

security.post("/users/@me/phone/verify", async (c) => {
  const { user } = currentAccount(c);
  const sent = phoneCodes.get(user.id);
  if (!sent || sent.code !== (await bodyOf(c)).code) throw badField("code", "This code is wrong or too old.");
  phoneCodes.delete(user.id);
  const phone_token = randomBytes(16).toString("hex");
  checkedPhones.set(phone_token, { userId: user.id, phone: sent.phone });
  return c.json({ phone_token });
});

security.post("/users/@me/phone", async (c) => {
  const { account, body } = await sudoAccount(c);
  const checked = checkedPhones.get(String(body.phone_token));
  if (checked?.userId !== account.user.id) throw badField("phone", "This check is too old. Please start again.");
  account.user.phone = checked.phone;
  meetRequiredActions(account, "PHONE");
  broadcastUser(account);
  return noContent(c);
});

security.delete("/users/@me/phone", async (c) => {
  const { account } = await sudoAccount(c);
  account.user.phone = null;
  account.smsFactor = false;
  broadcastFactors(account);
  return noContent(c);
});

// ---- e-mail change: the old address confirms, then the new one

interface EmailChange {
  userId: Id;
  sudo: string;
  originalCode: string | null;
  isProven: boolean;
  newEmail?: string;
  newCode?: string;
}
const changes = new Map<string, EmailChange>();
const EMAIL = "/users/@me/email-change";

const requestedChange = (account: Account, ticket: unknown): EmailChange => {
  const change = changes.get(String(ticket));
  if (change?.userId !== account.user.id)
    throw new Refusal(400, "INVALID_TICKET", "This took too long. Please start again.");
  return change;
};

security.post(`${EMAIL}/start`, (c) => {
  const { user } = currentAccount(c);
  const [ticket, sudo] = [randomBytes(16).toString("hex"), randomBytes(16).toString("hex")];
  const needsOriginal = Boolean(user.email && user.verified);
  const originalCode = needsOriginal ? sendMailCode(user.email!, "email-change-original") : null;
  changes.set(ticket, { userId: user.id, sudo, originalCode, isProven: !needsOriginal });
  return c.json({
    ticket,
    require_original: needsOriginal,
    ...(needsOriginal ? { resend_available_at: nextSending() } : { original_proof: sudo }),
  });
});

security.post(`${EMAIL}/resend-original`, async (c) => {
  const account = currentAccount(c);
  const change = requestedChange(account, (await bodyOf(c)).ticket);
  change.originalCode = sendMailCode(account.user.email!, "email-change-original");
  return noContent(c);
});

security.post(`${EMAIL}/verify-original`, async (c) => {
  const { ticket, code } = await bodyOf(c);
  const change = requestedChange(currentAccount(c), ticket);
  if (code !== change.originalCode) throw badField("code", "This code is wrong or too old.");
  change.isProven = true;
  return c.json({ original_proof: change.sudo });
});

const provenChange = (account: Account, { ticket, original_proof }: Record<string, unknown>): EmailChange => {
  const change = requestedChange(account, ticket);
  if (!change.isProven || original_proof !== change.sudo)
    throw new Refusal(400, "INVALID_PROOF", "Confirm your present address first.");
  return change;
};

security.post(`${EMAIL}/request-new`, async (c) => {
  const body = await bodyOf(c);
  const change = provenChange(currentAccount(c), body);
  const email = textIn(body, "new_email", [3, 254]) ?? "";
  if (!/^\S+@\S+\.\S+$/.test(email)) throw badField("new_email", "This isn't an e-mail address.");
  if (findByEmail(email)) throw badField("new_email", "This address belongs to an account already.");
  change.newCode = sendMailCode(email, "email-change-new");
  change.newEmail = email;
  return c.json({ resend_available_at: nextSending() });
});

security.post(`${EMAIL}/resend-new`, async (c) => {
  const change = requestedChange(currentAccount(c), (await bodyOf(c)).ticket);
  if (!change.newEmail) throw badField("new_email", "Enter the new address first.");
  change.newCode = sendMailCode(change.newEmail, "email-change-new");
  return noContent(c);
});

security.post(`${EMAIL}/verify-new`, async (c) => {
  const body = await bodyOf(c);
  const change = provenChange(currentAccount(c), body);
  const { newCode, newEmail, userId } = change;
  if (!newEmail || !newCode || body.code !== newCode) throw badField("code", "This code is wrong or too old.");
  change.newCode = undefined;
  const email_token = randomBytes(16).toString("hex");
  state.emailChanges.set(email_token, { userId, email: newEmail });
  return c.json({ email_token });
});
