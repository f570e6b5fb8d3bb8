import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { confirmLogout } from "@/open/account";
import { Button } from "@/uikit/buttons/Button";
import { ConnectionIssueText } from "../errors/ConnectionIssueText";
import styles from "./ConnectionTrouble.module.css";

/** Shown on the splash screen when connecting takes too long, while reconnecting continues. */
export const ConnectionTrouble = observer(function ConnectionTrouble() {
  return (
    <div className={styles.trouble}>
      <ConnectionIssueText />
      <div className={styles.actions}>
        <Button small fitContent onClick={() => ConnectionStore.reconnectNow()}>
          <Trans>Try Again</Trans>
        </Button>
        <Button small fitContent variant="secondary" onClick={() => void confirmLogout()}>
          <Trans>Log Out</Trans>
        </Button>
      </div>
    </div>
  );
});
