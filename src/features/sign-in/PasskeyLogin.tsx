import { Trans } from "@lingui/react/macro";
import { FingerprintIcon } from "@phosphor-icons/react/dist/csr/Fingerprint";
import { useState } from "react";
import { arePasskeysSupported } from "@/core/passkeys";
import { Button } from "@/uikit/Button";
import styles from "./AuthForm.module.css";
import { describeInOneLine } from "./describeAuthError";
import type { Session } from "./loginRequests";

interface PasskeyLoginProps {
  isDisabled: boolean;
  onBusyChange: (isBusy: boolean) => void;
  onLogin: (session: Session) => Promise<void>;
}

/** Signing in without a password, where the device can do it. */
export function PasskeyLogin({ isDisabled, onBusyChange, onLogin }: PasskeyLoginProps) {
  const [error, setError] = useState("");
  if (!arePasskeysSupported()) return null;

  async function handleClick() {
    setError("");
    onBusyChange(true);
    const passkeys = await import("./passkeyRequests");
    try {
      await onLogin(await passkeys.loginWithPasskey());
    } catch (error) {
      if (!passkeys.isDismissal(error)) setError(describeInOneLine(error));
    } finally {
      onBusyChange(false);
    }
  }

  return (
    <>
      <div className={styles.divider}>
        <Trans>OR</Trans>
      </div>
      <Button
        variant="secondary"
        fitContainer
        disabled={isDisabled}
        leftIcon={<FingerprintIcon size={18} weight="bold" />}
        onClick={() => void handleClick()}
      >
        <Trans>Log in with a passkey</Trans>
      </Button>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </>
  );
}
