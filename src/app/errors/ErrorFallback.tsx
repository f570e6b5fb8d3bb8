import { Trans } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { Button } from "@/uikit/buttons/Button";
import { FullPageScreen } from "./FullPageScreen";
import { reloadApp, resetApp } from "./resetApp";

/** Shown in place of the app when a view has thrown. */
export function ErrorFallback() {
  const [hasUpdate, setHasUpdate] = useState<boolean | null>(null);
  const [isUpdating, setIsUpdating] = useState(false);
  const isChecking = hasUpdate === null;

  async function applyUpdate() {
    setIsUpdating(true);
    try {
      await (await import("@/core/shell/Versioning")).reloadWithLatestServiceWorker();
    } catch (error) {
      console.error("[ErrorFallback] Failed to apply update:", error);
      reloadApp();
    }
  }

  // A newer build may have fixed the error.
  useEffect(() => void findNewBuild().then((build) => setHasUpdate(Boolean(build))), []);

  return (
    <FullPageScreen
      title={<Trans>Whoa, this is heavy</Trans>}
      actions={
        <>
          <Button disabled={isChecking || isUpdating} onClick={hasUpdate ? () => void applyUpdate() : reloadApp}>
            {isUpdating ? (
              <Trans>Updating...</Trans>
            ) : hasUpdate === false ? (
              <Trans>Reload app</Trans>
            ) : (
              <Trans>Update app</Trans>
            )}
          </Button>
          <Button variant="danger-primary" disabled={isChecking} onClick={resetApp}>
            <Trans>Reset app data</Trans>
          </Button>
        </>
      }
    >
      <p role="status">
        {isChecking ? (
          <Trans>The app has crashed. Checking for updates that might fix this issue...</Trans>
        ) : hasUpdate ? (
          <Trans>Something went wrong and the app crashed. An update is available that may fix this issue.</Trans>
        ) : (
          <Trans>Something went wrong and the app crashed. Try reloading or resetting the app.</Trans>
        )}
      </p>
      <p>
        <Trans>Resetting removes drafts, favorites and settings from this device.</Trans>
      </p>
    </FullPageScreen>
  );
}
