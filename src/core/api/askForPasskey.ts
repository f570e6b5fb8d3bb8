import {
  type PublicKeyCredentialCreationOptionsJSON,
  type PublicKeyCredentialRequestOptionsJSON,
  startAuthentication,
  startRegistration,
} from "@simplewebauthn/browser";
import { type InstanceRef, RuntimeConfigStore } from "../instance/RuntimeConfigStore";
import { getDesktopBridge } from "../shell/NativeUtils";
import { hasBrowserPasskeySupport } from "./passkeys";

const hasShellPasskeySupport = async () => (await getDesktopBridge()?.passkeyIsSupported?.()) === true;

export async function ensureWebAuthnSupport(): Promise<void> {
  if (!hasBrowserPasskeySupport() && !(await hasShellPasskeySupport()))
    throw new Error("WebAuthn is not supported in this environment.");
}

/** Throws unless the home instance asks: another one could forward a home challenge to sign in as the user. */
function assertHome(asking: InstanceRef): void {
  if (!RuntimeConfigStore.isHome(asking)) throw new Error("Only the home instance may ask for a passkey.");
}

/** Runs passkey authentication with the options of the instance that asks, and returns the credential for it. */
export async function authenticateWithPasskey(
  options: PublicKeyCredentialRequestOptionsJSON,
  asking: InstanceRef,
): Promise<unknown> {
  assertHome(asking);
  await ensureWebAuthnSupport();
  const bridge = getDesktopBridge();
  if (bridge?.passkeyAuthenticate && (await hasShellPasskeySupport())) return bridge.passkeyAuthenticate(options);
  return startAuthentication({ optionsJSON: options });
}

export async function registerPasskey(
  options: PublicKeyCredentialCreationOptionsJSON,
  asking: InstanceRef,
): Promise<unknown> {
  assertHome(asking);
  await ensureWebAuthnSupport();
  const bridge = getDesktopBridge();
  if (bridge?.passkeyRegister && (await hasShellPasskeySupport())) return bridge.passkeyRegister(options);
  return startRegistration({ optionsJSON: options });
}
