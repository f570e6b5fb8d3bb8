import { t } from "@lingui/core/macro";
import { LockSimpleIcon } from "@phosphor-icons/react/dist/csr/LockSimple";
import { observer } from "mobx-react-lite";
import { parseUrl } from "@/core/util/parseUrl";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { DeviceBadge } from "./DeviceBadge";
import { LatencyGraph } from "./LatencyGraph";
import type { PanelConnection } from "./PanelConnection";
import styles from "./VoicePanel.module.css";

export const VoiceConnectionDetailsPopout = observer(function VoiceConnectionDetailsPopout({
  connection,
}: {
  connection: PanelConnection;
}) {
  const { connectionId, currentLatency, averageLatency, latencyHistory } = connection;
  const endpoint = parseUrl(connection.endpoint)?.host || connection.endpoint;
  const format = (latency: number) => t`${latency}ms`;

  return (
    <div className={styles.popout}>
      <header className={styles.header}>
        <h2 className={styles.title}>{t`Voice Connection`}</h2>
        <CloseButton onClick={() => PopoutStore.closeAll()} />
      </header>
      {latencyHistory.length > 0 && <LatencyGraph history={latencyHistory} />}
      <dl className={styles.facts}>
        {connectionId && (
          <>
            <dt>{t`Device:`}</dt>
            <dd>
              <DeviceBadge connection={connection} />
            </dd>
          </>
        )}
        <dt>{t`Current ping:`}</dt>
        <dd>{currentLatency === null ? t`Measuring...` : format(currentLatency)}</dd>
        {averageLatency !== null && (
          <>
            <dt>{t`Average ping:`}</dt>
            <dd>{format(averageLatency)}</dd>
          </>
        )}
        {endpoint && (
          <>
            <dt>{t`Endpoint:`}</dt>
            <dd>
              <Tooltip text={endpoint}>
                <button
                  type="button"
                  className={styles.detail}
                  aria-label={`${t`Copy endpoint`} ${endpoint}`}
                  onClick={() => void copyToClipboard(endpoint)}
                >
                  <LockSimpleIcon size={14} weight="fill" color="var(--status-online)" />
                  <span>{endpoint}</span>
                </button>
              </Tooltip>
            </dd>
          </>
        )}
      </dl>
    </div>
  );
});
