import { Trans } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { Button } from "@/uikit/buttons/Button";
import { ConnectionIssueScreen } from "./ConnectionIssueScreen";
import { FullPageScreen } from "./FullPageScreen";
import { reloadApp } from "./resetApp";

/** Shown when a chunk failed to load, because the connection is down or a new release has removed the file. */
export function MissingFileScreen() {
  const [isOutdated, setIsOutdated] = useState<boolean>();
  useEffect(() => void findNewBuild().then((build) => setIsOutdated(Boolean(build))), []);
  if (!isOutdated) return <ConnectionIssueScreen isRetrying={isOutdated === undefined} onRetry={reloadApp} />;
  return (
    <FullPageScreen
      title={<Trans>There is a new version</Trans>}
      actions={
        <Button onClick={reloadApp}>
          <Trans>Reload app</Trans>
        </Button>
      }
    >
      <p role="alert">
        <Trans>Reload the app to open this. Your drafts stay.</Trans>
      </p>
    </FullPageScreen>
  );
}
