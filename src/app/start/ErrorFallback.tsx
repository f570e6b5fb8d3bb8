import { Trans } from "@lingui/react/macro";
import { Button } from "@/uikit/Button";
import { FullPageScreen } from "./FullPageScreen";
import { reloadApp, resetApp } from "./resetApp";

/** Shown when a view has failed beyond repair. */
export function ErrorFallback() {
  return (
    <FullPageScreen
      title={<Trans>Whoa, this is heavy.</Trans>}
      actions={
        <>
          <Button onClick={reloadApp}>
            <Trans>Reload app</Trans>
          </Button>
          <Button variant="danger-primary" onClick={resetApp}>
            <Trans>Reset app data</Trans>
          </Button>
        </>
      }
    >
      <p>
        <Trans>Something went wrong and the app crashed. Try reloading or resetting the app.</Trans>
      </p>
    </FullPageScreen>
  );
}
