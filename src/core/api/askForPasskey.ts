import { type ApiOwner, RuntimeConfigStore } from "../instance/RuntimeConfigStore";
import { getDesktopBridge } from "../shell/NativeUtils";
import { isBrowserAble } from "./passkeys";

const isShellAble = async () => (await getDesktopBridge()?.passkeyIsSupported?.()) === true;

export async function ensureWebAuthnSupport(): Promise<void> {
  if (!isBrowserAble() && !(await isShellAble())) throw new Error("WebAuthn is not supported in this environment.");
}

let question = new AbortController();

/** Browsers refuse a second question while one is open, which may be that of a form that was left. */
function replaceQuestion(): AbortSignal {
  question.abort();
  question = new AbortController();
  return question.signal;
}

/** Passkeys belong to the page, and so to the home instance. Another one could have its questions from there. */
function assertHome(asking: ApiOwner): void {
  if (!RuntimeConfigStore.isHome(asking)) throw new Error("Only the home instance may ask for a passkey.");
}

/** Runs passkey authentication with the options of the instance that asks, and returns the credential for it. */
export async function authenticateWithPasskey(
  options: PublicKeyCredentialRequestOptionsJSON,
  asking: ApiOwner,
): Promise<unknown> {
  assertHome(asking);
  await ensureWebAuthnSupport();
  const bridge = getDesktopBridge();
  if (bridge?.passkeyAuthenticate && (await isShellAble())) return bridge.passkeyAuthenticate(options);
  const publicKey = PublicKeyCredential.parseRequestOptionsFromJSON(options);
  return toJSON(await navigator.credentials.get({ publicKey, signal: replaceQuestion() }));
}

export async function registerPasskey(
  options: PublicKeyCredentialCreationOptionsJSON,
  asking: ApiOwner,
): Promise<unknown> {
  assertHome(asking);
  await ensureWebAuthnSupport();
  const bridge = getDesktopBridge();
  if (bridge?.passkeyRegister && (await isShellAble())) return bridge.passkeyRegister(options);
  const publicKey = PublicKeyCredential.parseCreationOptionsFromJSON(options);
  return toJSON(await navigator.credentials.create({ publicKey, signal: replaceQuestion() }));
}

const toJSON = (credential: Credential | null) => (credential as PublicKeyCredential | null)?.toJSON();
