import { t } from "@lingui/core/macro";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { observer } from "mobx-react-lite";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import styles from "./header.module.css";

function describeUpdate(): string {
  const version = UpdaterStore.displayVersion;
  if (UpdaterStore.androidUpdateAvailable) {
    return version ? t`Click to download Android update (${version})` : t`Click to download Android update`;
  }
  if (UpdaterStore.nativeUpdateReady)
    return version ? t`Click to install update (${version})` : t`Click to install update`;
  return version ? t`Click to reload and update (${version})` : t`Click to reload and update`;
}

export const AppUpdateButton = observer(function AppUpdateButton() {
  if (!UpdaterStore.updateType) return null;
  return (
    <ChannelHeaderIcon
      icon={DownloadSimpleIcon}
      label={describeUpdate()}
      className={styles.update}
      onClick={() => void UpdaterStore.applyUpdate()}
    />
  );
});
