import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import type { PublicKeyCredentialRequestOptionsJSON } from "@simplewebauthn/browser";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { authenticateWithPasskey, ensureWebAuthnSupport } from "@/core/api/askForPasskey";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import { rememberAccount } from "@/core/window/currentUserId";
import { Button } from "@/uikit/buttons/Button";
import { SessionManager } from "./SessionManager";
import { SudoPromptStore } from "./SudoPromptStore";

const log = new Logger("SudoVerification");

/** Asks for a security key. The key's answer is valid only once, so the button stays for another try. */
export const SudoPasskey = observer(function SudoPasskey({
  onProblem,
}: {
  onProblem: (problem: string | undefined) => void;
}) {
  const [isAsking, setIsAsking] = useState(false);

  async function handleClick() {
    setIsAsking(true);
    onProblem(undefined);
    try {
      onProblem(await verify());
    } finally {
      setIsAsking(false);
    }
  }

  return (
    <Button small fitContainer submitting={isAsking || SudoPromptStore.isVerifying} onClick={() => void handleClick()}>
      {SudoPromptStore.isVerifying ? <Trans>Verifying...</Trans> : <Trans>Use security key</Trans>}
    </Button>
  );
});

/** Returns an error message, or undefined on success. */
async function verify(): Promise<string | undefined> {
  try {
    await ensureWebAuthnSupport();
  } catch (error) {
    log.error("WebAuthn unavailable", error);
    return t`Passkeys are not available on this device.`;
  }
  const isSameAccount = rememberAccount();
  const instance = SessionManager.instance!;
  try {
    const { body } = await HttpClient.post<PublicKeyCredentialRequestOptionsJSON>(
      "/users/@me/sudo/webauthn/authentication-options",
    );
    const response = await authenticateWithPasskey(body, instance);
    // A click on a notification may have switched accounts: the new account's dialog must not get the old one's answer.
    if (!isSameAccount()) return undefined;
    SudoPromptStore.submit({
      mfa_method: "webauthn",
      webauthn_challenge: body.challenge,
      webauthn_response: response,
    });
    return undefined;
  } catch (error) {
    log.error("WebAuthn verification failed", error);
    // The only failure that the user can fix: a desktop app that isn't signed.
    if (error instanceof Error && error.message.toLowerCase().includes("application identifier")) {
      return t`Passkeys require a signed macOS bundle with a valid application identifier. Please install the signed desktop client and retry.`;
    }
    return t`Security key verification failed. Please try again.`;
  }
}
