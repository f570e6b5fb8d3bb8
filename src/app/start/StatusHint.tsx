import { Trans } from "@lingui/react/macro";

const STATUS_URL: string | undefined = import.meta.env.PUBLIC_STATUS_URL;

/** Where people can read whether others have the same trouble, if this build knows such a place. */
export function StatusHint() {
  if (!STATUS_URL) return null;
  return (
    <p>
      <Trans>
        Check our{" "}
        <a href={STATUS_URL} target="_blank" rel="noopener noreferrer">
          Bluesky
        </a>{" "}
        for status updates.
      </Trans>
    </p>
  );
}
