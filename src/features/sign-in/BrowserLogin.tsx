import { Trans } from "@lingui/react/macro";
import { BrowserIcon } from "@phosphor-icons/react/dist/csr/Browser";
import { getDesktopBridge, isNativeMobile } from "@/core/NativeUtils";
import { Button } from "@/uikit/Button";
import styles from "./AuthForm.module.css";

interface BrowserLoginProps {
  isDisabled: boolean;
  /** What was typed already. */
  email: string;
  redirectPath: string;
}

/** In the shells: signing in where passkeys and remembered accounts are at hand. */
export function BrowserLogin({ isDisabled, email, redirectPath: path }: BrowserLoginProps) {
  const isDesktop = getDesktopBridge() !== null;
  if (!isDesktop && !isNativeMobile()) return null;

  async function handleClick() {
    const { openBrowserLoginHandoffModal } = await import("@/open");
    await openBrowserLoginHandoffModal({ email: email || undefined, path });
  }

  return (
    <div className={styles.further}>
      <Button
        variant="secondary"
        fitContainer
        disabled={isDisabled}
        leftIcon={<BrowserIcon size={18} weight="bold" />}
        onClick={() => void handleClick()}
      >
        {isDesktop ? <Trans>Log in via browser or custom instance</Trans> : <Trans>Log in via browser</Trans>}
      </Button>
    </div>
  );
}
