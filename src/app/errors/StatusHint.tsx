import { Trans } from "@lingui/react/macro";
import { PublicEnv } from "@/core/instance/PublicEnv";

/** Links to the status page, if this build has one. */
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
