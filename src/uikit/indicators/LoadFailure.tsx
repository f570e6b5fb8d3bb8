import { Trans } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { Button } from "../buttons/Button";
import styles from "./LoadFailure.module.css";

/** Shown in place of a chunk that didn't load. Some browsers cache a failed import, and then only a reload helps. */
export function LoadFailure({ hasRetried, onRetry }: { hasRetried: boolean; onRetry: () => void }) {
  const [isOutdated, setIsOutdated] = useState(false);
  useEffect(() => void findNewBuild().then((build) => setIsOutdated(Boolean(build))), []);
  const needsReload = hasRetried || isOutdated;
  return (
    <div role="alert" className={styles.failure}>
      {isOutdated ? (
        <Trans>There is a new version. Reload the app to open this.</Trans>
      ) : (
        <Trans>This couldn't be opened. Check your connection and try again.</Trans>
      )}
      <Button small fitContent variant="secondary" onClick={needsReload ? () => location.reload() : onRetry}>
        {needsReload ? <Trans>Reload app</Trans> : <Trans>Try Again</Trans>}
      </Button>
    </div>
  );
}
