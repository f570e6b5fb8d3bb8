import { Trans } from "@lingui/react/macro";
import { FingerprintIcon } from "@phosphor-icons/react/dist/csr/Fingerprint";
import { useState } from "react";
import { arePasskeysSupported, isPasskeyDismissal } from "@/core/api/passkeys";
import { isPrimaryWebHost } from "@/core/instance/PublicEnv";
import { getDesktopBridge, isNativeMobile } from "@/core/shell/NativeUtils";
import { Button } from "@/uikit/buttons/Button";
import { LoadFailure } from "@/uikit/indicators/LoadFailure";
import styles from "./AuthForm.module.css";
import { describeInOneLine } from "./describeAuthError";
import type { Session } from "./loginRequests";

interface PasskeyLoginProps {
  inviteCode?: string;
  isDisabled: boolean;
  onBusyChange: (isBusy: boolean) => void;
  onLogin: (session: Session) => Promise<void>;
  /** Continues in the browser, if this page can't use the passkeys. */
  onBrowserLogin?: () => void;
}

/** The button for signing in with a passkey. Hidden where that isn't possible. */
export function PasskeyLogin({ inviteCode, isDisabled, onBusyChange, onLogin, onBrowserLogin }: PasskeyLoginProps) {
  const [error, setError] = useState("");
  const [failedLoads, setFailedLoads] = useState(0);
  const isElsewhere = onBrowserLogin && (isNativeMobile() || isPrimaryWebHost());
  if (!isElsewhere && !arePasskeysSupported()) return null;

  async function handleClick() {
    setError("");
    if (isElsewhere) return onBrowserLogin();
    onBusyChange(true);
    try {
      const requests = await import("./passkeyRequests").catch(() => undefined);
      setFailedLoads(requests ? 0 : failedLoads + 1);
      if (requests) await onLogin(await requests.loginWithPasskey(inviteCode));
    } catch (error) {
      if (isPasskeyDismissal(error)) return;
      if (onBrowserLogin && getDesktopBridge()) onBrowserLogin();
      else setError(describeInOneLine(error));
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
      {failedLoads > 0 && <LoadFailure hasRetried={failedLoads > 1} onRetry={() => void handleClick()} />}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </>
  );
}
