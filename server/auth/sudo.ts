// Sudo mode: some requests need a recent identity check.
import { randomBytes } from "node:crypto";
import type { Context } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import { badField, Refusal } from "../http/refusal.ts";
import { type Body, bodyOf, currentAccount } from "../http/request.ts";
import type { Account } from "../state.ts";
import { verifyPasskey } from "./passkeys.ts";
import { isCurrent } from "./totp.ts";

const HEADER = "x-nembra-sudo-mode-jwt";
const SUDO_MS = 300_000;
const sudoTokens = new Map<string, { userId: Id; until: number }>();

export const hasFactor = ({ totpSecret, smsFactor, passkeys }: Account): boolean =>
  Boolean(totpSecret || smsFactor || passkeys.length);

/**
 * Returns the account and body of a request, or throws if the user must first prove their identity. A proof lasts for
 * `SUDO_MS`. Unclaimed accounts have no password and need no proof.
 */
export async function sudoAccount(c: Context): Promise<{ account: Account; body: Body }> {
  const account = currentAccount(c);
  const body = await bodyOf(c);
  const { id, email } = account.user;
  const sudo = sudoTokens.get(c.req.header(HEADER) ?? "");
  if (email === null || (sudo?.userId === id && sudo.until > Date.now())) return { account, body };
  checkSudo(account, body);
  const token = randomBytes(24).toString("base64url");
  sudoTokens.set(token, { userId: id, until: Date.now() + SUDO_MS });
  c.header(HEADER, token);
  return { account, body };
}

function checkSudo(account: Account, { password, mfa_method, mfa_code, ...body }: Body): void {
  const isAsked = hasFactor(account) ? mfa_method === undefined : password === undefined;
  if (isAsked) throw new Refusal(403, "SUDO_MODE_REQUIRED", "Please confirm that it's you.");
  if (!hasFactor(account)) {
    if (password !== account.password) throw badField("password", "This password is wrong.");
  } else if (mfa_method === "webauthn") {
    const answer = body.webauthn_response;
    if (verifyPasskey(answer, String(body.webauthn_challenge)) !== account)
      throw badField("mfa_code", "This passkey belongs to another account.");
  } else if (!isRightCode(account, mfa_method === "sms" ? "sms" : "totp", String(mfa_code)))
    throw badField("mfa_code", "This code is wrong or too old.");
}

/** Whether the code is right. For "totp", a backup code is accepted as well. Backup and SMS codes work only once. */
export function isRightCode(account: Account, method: "sms" | "totp", code: string): boolean {
  if (method === "sms") {
    const isRight = account.smsFactor && account.smsCode === code;
    if (isRight) account.smsCode = null;
    return isRight;
  }
  if (account.totpSecret && isCurrent(account.totpSecret, code)) return true;
  const backup = account.backupCodes.find((one) => !one.consumed && one.code === code.trim().toLowerCase());
  if (backup) backup.consumed = true;
  return Boolean(backup);
}
