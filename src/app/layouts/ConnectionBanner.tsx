import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { Button } from "@/uikit/buttons/Button";
import { useBusyButton } from "@/uikit/hooks/useBusy";
import styles from "./Banner.module.css";

/** The button shows an attempt for at least this long. Without a network, the attempt fails at once. */
const ATTEMPT_SHOWN_MS = 1000;

/** Shown above the page while the connection is lost. What has loaded can still be read. */
export const ConnectionBanner = observer(function ConnectionBanner() {
  const retry = useBusyButton(async () => {
    ConnectionStore.reconnectNow();
    await new Promise((resolve) => setTimeout(resolve, ATTEMPT_SHOWN_MS));
  });
  return (
    <div role="status" className={styles.banner}>
      <p className={styles.text}>{t`No connection. Trying again…`}</p>
      <Button superCompact variant="secondary" {...retry}>
        {t`Try Again`}
      </Button>
    </div>
  );
});
