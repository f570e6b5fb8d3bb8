import type { PublicKeyCredentialRequestOptionsJSON } from "@simplewebauthn/browser";
import { authenticateWithPasskey } from "@/core/api/askForPasskey";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { postAuth, type SessionAnswer, toSession } from "./loginRequests";

type AssertionOptions = PublicKeyCredentialRequestOptionsJSON;

export async function loginWithPasskey(invite_code?: string) {
  const options = await postAuth<AssertionOptions>("/auth/webauthn/authentication-options");
  const response = await authenticateWithPasskey(options, RuntimeConfigStore.home!);
  const { challenge } = options;
  return toSession(await postAuth<SessionAnswer>("/auth/webauthn/authenticate", { response, challenge, invite_code }));
}

/** Uses a passkey as the second factor after a password. */
export async function verifyWithPasskey(ticket: string, invite_code?: string) {
  const url = "/auth/login/mfa/webauthn";
  const options = await postAuth<AssertionOptions>(`${url}/authentication-options`, { ticket });
  const response = await authenticateWithPasskey(options, RuntimeConfigStore.home!);
  const { challenge } = options;
  return toSession(await postAuth<SessionAnswer>(url, { response, challenge, ticket, invite_code }));
}
