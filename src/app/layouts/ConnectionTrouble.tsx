import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { AuthService } from "@/gateway/AuthService";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { Button } from "@/uikit/buttons/Button";
import { ConnectionIssueText } from "../errors/ConnectionIssueText";
import styles from "./ConnectionTrouble.module.css";

/** On the splash screen, once connecting takes too long. It goes on by itself; whoever can't wait has two ways. */
export const ConnectionTrouble = observer(function ConnectionTrouble() {
  return (
    <div className={styles.trouble}>
      <ConnectionIssueText />
      <div className={styles.actions}>
        <Button small fitContent onClick={() => ConnectionStore.reconnectNow()}>
          <Trans>Try Again</Trans>
        </Button>
        <Button small fitContent variant="secondary" onClick={() => void AuthService.logout()}>
          <Trans>Log Out</Trans>
        </Button>
      </div>
    </div>
  );
});
