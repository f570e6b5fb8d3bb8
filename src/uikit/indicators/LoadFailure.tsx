import { Trans } from "@lingui/react/macro";
import { Button } from "../buttons/Button";
import styles from "./LoadFailure.module.css";

/** Shown in place of a chunk that didn't load. Some browsers cache a failed import, and then only a reload helps. */
export function LoadFailure({ hasRetried, onRetry }: { hasRetried: boolean; onRetry: () => void }) {
  return (
    <div role="alert" className={styles.failure}>
      <Trans>This couldn't be opened. Check your connection and try again.</Trans>
      <Button small fitContent variant="secondary" onClick={hasRetried ? () => location.reload() : onRetry}>
        {hasRetried ? <Trans>Reload app</Trans> : <Trans>Try Again</Trans>}
      </Button>
    </div>
  );
}
