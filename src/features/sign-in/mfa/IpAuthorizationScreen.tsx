import { Trans } from "@lingui/react/macro";
import { EnvelopeSimpleIcon } from "@phosphor-icons/react/dist/csr/EnvelopeSimple";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { useEffect, useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { useBusyButton } from "@/uikit/hooks/useBusy";
import styles from "../AuthForm.module.css";
import { AuthStatus } from "../AuthStatus";
import { describeInOneLine } from "../describeAuthError";
import { type IpChallenge, postAuth, type Session } from "../loginRequests";
import { useAuthorizationStream } from "./useAuthorizationStream";

interface IpAuthorizationScreenProps {
  challenge: IpChallenge;
  onAuthorized: (session: Session) => void;
  onBack: () => void;
}

const RESEND_DELAY = 30;

/** Asks the user to confirm a login from a new IP address by e-mail, and signs in as soon as it is confirmed. */
export function IpAuthorizationScreen({ challenge, onAuthorized, onBack }: IpAuthorizationScreenProps) {
  const { state, retry } = useAuthorizationStream(challenge.ticket, onAuthorized);
  const [isResent, setIsResent] = useState(false);
  const [secondsLeft, setSecondsLeft] = useState(challenge.resendAvailableIn);
  const [error, setError] = useState("");

  useEffect(() => {
    if (secondsLeft <= 0) return;
    const timer = setTimeout(() => setSecondsLeft(secondsLeft - 1), 1000);
    return () => clearTimeout(timer);
  }, [secondsLeft]);

  const resendButton = useBusyButton(async () => {
    setError("");
    try {
      await postAuth("/auth/ip-authorization/resend", { ticket: challenge.ticket });
      setIsResent(true);
      setSecondsLeft(RESEND_DELAY);
    } catch (error) {
      setError(describeInOneLine(error));
    }
  });

  const backButton = (
    <Button variant="secondary" onClick={onBack}>
      <Trans>Back</Trans>
    </Button>
  );
  if (state === "lost") {
    return (
      <AuthStatus
        icon={<WarningIcon />}
        tone="danger"
        title={<Trans>Connection lost</Trans>}
        text={<Trans>We lost the connection while waiting for authorization. Please try again.</Trans>}
      >
        <Button onClick={retry}>
          <Trans>Retry</Trans>
        </Button>
        {backButton}
      </AuthStatus>
    );
  }
  return (
    <AuthStatus
      icon={<EnvelopeSimpleIcon />}
      title={<Trans>Check your email</Trans>}
      text={
        <>
          <Trans>
            We emailed a link to authorize this login. Please open your inbox for {{ email: challenge.email }}.
          </Trans>
          {state === "reconnecting" && (
            <>
              <br />
              <Trans>Reconnecting...</Trans>
            </>
          )}
          {error && (
            <>
              <br />
              <span role="alert" className={styles.error}>
                {error}
              </span>
            </>
          )}
        </>
      }
    >
      <Button variant="secondary" disabled={isResent || secondsLeft > 0} {...resendButton}>
        {isResent ? <Trans>Resent</Trans> : <Trans>Resend Email</Trans>}
        {secondsLeft > 0 && ` (${secondsLeft}s)`}
      </Button>
      {backButton}
    </AuthStatus>
  );
}
