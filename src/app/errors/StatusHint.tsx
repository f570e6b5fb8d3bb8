import { Trans } from "@lingui/react/macro";
import { PublicEnv } from "@/core/instance/PublicEnv";

/** Where people can read whether others have the same trouble, if this build knows such a place. */
export function StatusHint() {
  const { PUBLIC_STATUS_URL: url } = PublicEnv;
  if (!url) return null;
  return (
    <p>
      <Trans>
        Check our{" "}
        <a href={url} target="_blank" rel="noopener noreferrer">
          Bluesky
        </a>{" "}
        for status updates.
      </Trans>
    </p>
  );
}
