import { Trans } from "@lingui/react/macro";
import { type ReactNode, useState } from "react";
import { isPasskeyDismissal } from "@/core/api/passkeys";
import { isPrimaryWebHost } from "@/core/instance/PublicEnv";
import { getRedirectPath } from "@/router/getRedirectPath";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { Button } from "@/uikit/buttons/Button";
import styles from "../AuthForm.module.css";
import { describeInOneLine } from "../describeAuthError";
import type { MfaChallenge, Session } from "../loginRequests";
import { verifyWithPasskey } from "../passkeyRequests";
import { useSessionWhileMounted } from "../useSessionWhileMounted";
import { MfaCodeForm } from "./MfaCodeForm";

interface MfaScreenProps {
  challenge: MfaChallenge;
  inviteCode?: string;
  onSuccess: (session: Session) => Promise<void>;
  onCancel: () => void;
}

/** The second step of signing in: a code from an app or the phone, or a passkey. */
export function MfaScreen({ challenge, inviteCode, onCancel, ...props }: MfaScreenProps) {
  const [onSuccess] = useSessionWhileMounted(props.onSuccess);
  const { ticket, totp, sms, webauthn } = challenge;
  const [method, setMethod] = useState<"totp" | "sms" | null>(totp ? "totp" : sms ? "sms" : null);
  const [isSmsSent, setIsSmsSent] = useState(false);
  const [isPasskeyBusy, setIsPasskeyBusy] = useState(false);
  const [error, setError] = useState("");
  const { searchParams } = useLocation();
  const isChoosing = method === null && (totp || sms || webauthn);

  async function handlePasskey() {
    setError("");
    if (isPrimaryWebHost() && !Routes.isHandoff(searchParams)) {
      // Passkeys are registered for the legacy domain, so the browser finds none on this host.
      const { openBrowserLoginHandoffModal } = await import("@/open/account");
      return openBrowserLoginHandoffModal({ path: getRedirectPath(searchParams.get("redirect_to")) });
    }
    setIsPasskeyBusy(true);
    try {
      await onSuccess(await verifyWithPasskey(ticket, inviteCode));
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
        <Trans>Two-Factor Authentication</Trans>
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
        <MfaCodeForm
          key={method}
          method={method}
          ticket={ticket}
          inviteCode={inviteCode}
          onSuccess={onSuccess}
          isSent={isSmsSent}
          onSent={() => setIsSmsSent(true)}
        >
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
