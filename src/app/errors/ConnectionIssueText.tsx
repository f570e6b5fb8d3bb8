import { Trans } from "@lingui/react/macro";
import { StatusHint } from "./StatusHint";

export function ConnectionIssueText() {
  return (
    <>
      <p role="alert">
        <Trans>
          We're having trouble connecting to Nembra's servers. This could be a temporary network issue or scheduled
          maintenance.
        </Trans>
      </p>
      <StatusHint />
    </>
  );
}
