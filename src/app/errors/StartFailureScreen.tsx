import { Trans } from "@lingui/react/macro";
import { Button } from "@/uikit/buttons/Button";
import { FullPageScreen } from "./FullPageScreen";
import { reloadApp, resetApp } from "./resetApp";
import { StatusHint } from "./StatusHint";

export function StartFailureScreen({ error }: { error: unknown }) {
  return (
    <FullPageScreen
      title={<Trans>Failed to Start</Trans>}
      actions={
        <>
          <Button onClick={reloadApp}>
            <Trans>Try Again</Trans>
          </Button>
          <Button variant="danger-primary" onClick={resetApp}>
            <Trans>Reset app data</Trans>
          </Button>
        </>
      }
    >
      <p>
        <Trans>Nembra failed to start properly. This could be due to corrupted data or a temporary issue.</Trans>
      </p>
      <p>
        <Trans>Resetting removes drafts, favorites and settings from this device.</Trans>
      </p>
      {error instanceof Error && <small>{error.message}</small>}
      <StatusHint />
    </FullPageScreen>
  );
}
