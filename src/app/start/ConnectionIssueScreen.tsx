import { Trans } from "@lingui/react/macro";
import { Button } from "@/uikit/Button";
import { FullPageScreen } from "./FullPageScreen";
import { StatusHint } from "./StatusHint";

interface ConnectionIssueScreenProps {
  isRetrying: boolean;
  onRetry: () => void;
}

export function ConnectionIssueScreen({ isRetrying, onRetry }: ConnectionIssueScreenProps) {
  return (
    <FullPageScreen
      title={<Trans>Connection Issue</Trans>}
      actions={
        <Button submitting={isRetrying} onClick={onRetry}>
          <Trans>Try Again</Trans>
        </Button>
      }
    >
      <p role="alert">
        <Trans>
          We're having trouble connecting to Nembra's servers. This could be a temporary network issue or scheduled
          maintenance.
        </Trans>
      </p>
      <StatusHint />
    </FullPageScreen>
  );
}
