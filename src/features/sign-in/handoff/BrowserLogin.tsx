import { Trans } from "@lingui/react/macro";
import { BrowserIcon } from "@phosphor-icons/react/dist/csr/Browser";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { Button } from "@/uikit/buttons/Button";
import styles from "../AuthForm.module.css";

interface BrowserLoginProps {
  isDisabled: boolean;
  onOpen: () => void;
}

/** Lets users of the desktop or phone app sign in through the browser, which has their passkeys and accounts. */
export function BrowserLogin({ isDisabled, onOpen }: BrowserLoginProps) {
  return (
    <div className={styles.further}>
      <Button
        variant="secondary"
        fitContainer
        disabled={isDisabled}
        leftIcon={<BrowserIcon size={18} weight="bold" />}
        onClick={onOpen}
      >
        {getDesktopBridge() ? <Trans>Log in via browser or custom instance</Trans> : <Trans>Log in via browser</Trans>}
      </Button>
    </div>
  );
}
