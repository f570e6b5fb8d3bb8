import { Trans } from "@lingui/react/macro";
import { type ReactNode, useState } from "react";
import { isPasskeyDismissal } from "@/core/api/passkeys";
import { Button } from "@/uikit/buttons/Button";
import styles from "./AuthForm.module.css";
import { describeInOneLine } from "./describeAuthError";
import type { MfaChallenge, Session } from "./loginRequests";
import { MfaCodeForm } from "./MfaCodeForm";
import { verifyWithPasskey } from "./passkeyRequests";

interface MfaScreenProps {
  challenge: MfaChallenge;
  onSuccess: (session: Session) => Promise<void>;
  onCancel: () => void;
}

/** The second step of signing in: a code from an app or the phone, or a passkey. */
export function MfaScreen({ challenge, onSuccess, onCancel }: MfaScreenProps) {
  const { ticket, totp, sms, webauthn } = challenge;
  const [method, setMethod] = useState<"totp" | "sms" | null>(totp ? "totp" : sms ? "sms" : null);
  const [isPasskeyBusy, setIsPasskeyBusy] = useState(false);
  const [error, setError] = useState("");
  const isChoosing = method === null && (totp || sms || webauthn);

  async function handlePasskey() {
    setError("");
    setIsPasskeyBusy(true);
    try {
      await onSuccess(await verifyWithPasskey(ticket));
    } catch (error) {
      if (!isPasskeyDismissal(error)) setError(describeInOneLine(error));
    } finally {
      setIsPasskeyBusy(false);
    }
  }

  const passkeyButton = (label: ReactNode) =>
    webauthn && (
      <Button variant="secondary" fitContainer submitting={isPasskeyBusy} onClick={() => void handlePasskey()}>
        {label}
      </Button>
    );

  return (
    <>
      <h1 className={styles.title}>
        <Trans>Two-factor authentication</Trans>
      </h1>
      {isChoosing ? (
        <>
          <p className={styles.text}>
            <Trans>Choose a verification method</Trans>
          </p>
          <div className={styles.form}>
            {totp && (
              <Button fitContainer onClick={() => setMethod("totp")}>
                <Trans>Authenticator App</Trans>
              </Button>
            )}
            {sms && (
              <Button variant="secondary" fitContainer onClick={() => setMethod("sms")}>
                <Trans>SMS Code</Trans>
              </Button>
            )}
            {passkeyButton(<Trans>Security Key / Passkey</Trans>)}
          </div>
        </>
      ) : (
        <MfaCodeForm key={method} method={method} ticket={ticket} onSuccess={onSuccess}>
          {passkeyButton(<Trans>Try security key / passkey instead</Trans>)}
        </MfaCodeForm>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <div className={styles.actions}>
        {method && (
          <Button variant="secondary" small onClick={() => setMethod(null)}>
            <Trans>Try another method</Trans>
          </Button>
        )}
        <Button variant="secondary" small onClick={onCancel}>
          <Trans>Back to login</Trans>
        </Button>
      </div>
    </>
  );
}
