import { Trans } from "@lingui/react/macro";
import { getDesktopBridge, openExternalUrl } from "@/core/shell/NativeUtils";
import { Button } from "@/uikit/buttons/Button";
import { FullPageScreen } from "../errors/FullPageScreen";
import { MIN_DESKTOP_VERSION } from "./desktopVersion";

interface UpdateRequiredScreenProps {
  currentVersion: string;
  downloadUrl: string;
}

export function UpdateRequiredScreen({ currentVersion, downloadUrl }: UpdateRequiredScreenProps) {
  const requiredVersion = MIN_DESKTOP_VERSION;
  return (
    <FullPageScreen
      title={<Trans>Update Required</Trans>}
      actions={
        <>
          <Button onClick={() => void openExternalUrl(downloadUrl)}>
            <Trans>Download Update</Trans>
          </Button>
          <Button variant="secondary" onClick={() => getDesktopBridge()?.windowClose?.()}>
            <Trans>Close</Trans>
          </Button>
        </>
      }
    >
      <p>
        <Trans>This desktop build is no longer supported. Install the latest Nembra update to continue.</Trans>
      </p>
      <p>
        <Trans>
          Your version: {currentVersion}.<br />
          Required version: {requiredVersion}.
        </Trans>
      </p>
      <p>
        <Trans>Download the new installer, then close this window and open the updated build.</Trans>
      </p>
    </FullPageScreen>
  );
}
