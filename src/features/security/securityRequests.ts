import type { PublicKeyCredentialCreationOptionsJSON } from "@simplewebauthn/browser";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { BackupCode } from "@/core/wire/account";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeAuthSession, normalizeBackupCode, normalizePasskey } from "@/core/wire/normalize/security";
import { SudoTokenStore } from "@/gateway/SudoTokenStore";

const request = loggedRequests("Security");

const PHONE = "/users/@me/phone";
const MFA = "/users/@me/mfa";
const PASSKEYS = `${MFA}/webauthn/credentials`;
const EMAIL_CHANGE = "/users/@me/email-change";

export const resendOriginalEmailCode = (ticket: string) =>
  request("resend original email code", HttpClient.post(`${EMAIL_CHANGE}/resend-original`, { ticket }));

export const verifyOriginalEmailCode = (ticket: string, code: string) =>
  request(
    "verify original email code",
    HttpClient.post<{ original_proof: string }>(`${EMAIL_CHANGE}/verify-original`, { ticket, code }),
  );

export const sendPhoneVerification = (phone: string) =>
  request("send phone verification code", HttpClient.post(`${PHONE}/send-verification`, { phone }));

export const verifyPhoneCode = (phone: string, code: string) =>
  request("verify phone code", HttpClient.post<{ phone_token: string }>(`${PHONE}/verify`, { phone, code }));

export const addPhoneToAccount = (phone_token: string) =>
  request("add phone to account", HttpClient.post(PHONE, { phone_token }));

export const removePhoneFromAccount = () =>
  request("remove phone from account", HttpClient.delete({ url: PHONE, body: {} }));

export async function enableSmsMfa(): Promise<void> {
  await request("enable SMS MFA", HttpClient.post(`${MFA}/sms/enable`, {}));
  // The last identity check was made without the new factor, so the next sensitive action needs another check.
  SudoTokenStore.clearToken();
}

export const disableSmsMfa = () => request("disable SMS MFA", HttpClient.post(`${MFA}/sms/disable`, {}));

async function postForBackupCodes(attempt: string, path: string, body: object): Promise<BackupCode[]> {
  const answer = await request(attempt, HttpClient.post<{ backup_codes?: unknown } | undefined>(MFA + path, body));
  return listOf(normalizeBackupCode)(answer?.backup_codes);
}

export const enableTotpMfa = (secret: string, code: string) =>
  postForBackupCodes("enable TOTP MFA", "/totp/enable", { secret, code });

/** The authenticator app's code is also sent as the identity check. A backup code isn't: the check would use it up. */
export const disableTotpMfa = (code: string) =>
  request(
    "disable TOTP MFA",
    HttpClient.post(`${MFA}/totp/disable`, {
      code,
      ...(/^\d{6}$/.test(code) && { mfa_method: "totp", mfa_code: code }),
    }),
  );

export const fetchBackupCodes = (regenerate = false) =>
  postForBackupCodes(`${regenerate ? "regenerate" : "fetch"} MFA backup codes`, "/backup-codes", { regenerate });

export const listWebAuthnCredentials = async ({ signal }: { signal: AbortSignal }) =>
  listOf(normalizePasskey)((await HttpClient.get({ url: PASSKEYS, signal })).body);

export const getWebAuthnRegistrationOptions = () =>
  request(
    "get WebAuthn registration options",
    HttpClient.post<PublicKeyCredentialCreationOptionsJSON>(`${PASSKEYS}/registration-options`, {}),
  );

export async function registerWebAuthnCredential(response: unknown, challenge: string, name: string): Promise<void> {
  await request("register WebAuthn credential", HttpClient.post(PASSKEYS, { response, challenge, name }));
  SudoTokenStore.clearToken();
}

const passkeyPath = (id: string) => `${PASSKEYS}/${encodeURIComponent(id)}`;

export const renameWebAuthnCredential = (id: string, name: string) =>
  request("rename WebAuthn credential", HttpClient.patch(passkeyPath(id), { name }));

export const deleteWebAuthnCredential = (id: string) =>
  request("delete WebAuthn credential", HttpClient.delete({ url: passkeyPath(id), body: {} }));

export const disableAccount = () => request("disable account", HttpClient.post("/users/@me/disable", {}));

export const requestAccountDeletion = () => request("delete account", HttpClient.post("/users/@me/delete", {}));

export const fetchAuthSessions = async ({ signal }: { signal: AbortSignal }) =>
  listOf(normalizeAuthSession)((await HttpClient.get({ url: "/auth/sessions", retries: 2, signal })).body);

export const logoutAuthSessions = (session_id_hashes: readonly string[]) =>
  request(
    "log out sessions",
    HttpClient.post({ url: "/auth/sessions/logout", timeout: 10_000, retries: 0 }, { session_id_hashes }),
  );
