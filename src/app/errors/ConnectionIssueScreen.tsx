import { Trans } from "@lingui/react/macro";
import { Button } from "@/uikit/buttons/Button";
import { ConnectionIssueText } from "./ConnectionIssueText";
import { FullPageScreen } from "./FullPageScreen";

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
      <ConnectionIssueText />
    </FullPageScreen>
  );
}
