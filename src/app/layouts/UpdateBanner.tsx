import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ArrowsClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowsClockwise";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { formatBinarySize } from "@/chat/media/formatFileSize";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { formatPercent } from "@/core/util/formatNumber";
import { Button } from "@/uikit/buttons/Button";
import styles from "./Banner.module.css";

/** Offers to install a newer version. */
export const UpdateBanner = observer(function UpdateBanner() {
  const { displayVersion, isDownloading, downloadProgress, downloadSpeed } = UpdaterStore;
  const isComing = isDownloading && UpdaterStore.nativeUpdatePending;
  const text = describe();
  if (UpdaterStore.bannerDismissed || (!isComing && !text)) return null;

  return (
    <aside className={styles.banner} aria-label={t`Update`}>
      <DownloadSimpleIcon size={18} weight="bold" />
      {isComing ? (
        <p role="status" className={styles.text}>
          <strong>
            <Trans>Downloading update...</Trans>
          </strong>
          <progress className={styles.progress} max={100} value={downloadProgress} />
          {formatPercent(downloadProgress)} {downloadSpeed > 0 && `${formatBinarySize(downloadSpeed)}/s`}
        </p>
      ) : (
        <>
          <p role="status" className={styles.text}>
            <strong>
              {text?.title} {displayVersion && `(${displayVersion})`}
            </strong>
            <span className={styles.hint}>{text?.hint}</span>
          </p>
          <Button
            superCompact
            leftIcon={<ArrowsClockwiseIcon size={14} weight="bold" />}
            onClick={() => void UpdaterStore.applyUpdate()}
          >
            <Trans>Update</Trans>
          </Button>
        </>
      )}
      <button
        type="button"
        className={styles.dismiss}
        aria-label={t`Dismiss`}
        onClick={() => UpdaterStore.dismissBanner()}
      >
        <XIcon size={16} weight="bold" />
      </button>
    </aside>
  );
});

function describe(): { title: string; hint: string } | undefined {
  if (UpdaterStore.nativeUpdateReady)
    return { title: t`Desktop update available`, hint: t`Click Update to install and relaunch.` };
  if (UpdaterStore.androidUpdateAvailable)
    return { title: t`Android update available`, hint: t`Click Update to download the latest APK.` };
  if (UpdaterStore.updateInfo.web.available)
    return { title: t`Web update available`, hint: t`Click Update to reload the app.` };
}
