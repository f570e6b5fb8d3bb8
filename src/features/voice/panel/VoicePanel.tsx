import { t } from "@lingui/core/macro";
import { PhoneDisconnectIcon } from "@phosphor-icons/react/dist/csr/PhoneDisconnect";
import { WaveformIcon } from "@phosphor-icons/react/dist/csr/Waveform";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import delayed from "@/uikit/buttons/Delayed.module.css";
import { isSecondHalf } from "@/uikit/layers/isSecondHalf";
import { Popout } from "@/uikit/popouts/Popout";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { ConnectedTimer } from "./ConnectedTimer";
import { DeviceBadge } from "./DeviceBadge";
import { PanelButton } from "./PanelButton";
import type { PanelConnection } from "./PanelConnection";
import { SignalStrengthIcon } from "./SignalStrengthIcon";
import { VoiceConnectionDetailsPopout } from "./VoiceConnectionDetailsPopout";
import styles from "./VoicePanel.module.css";

interface VoicePanelProps {
  connection: PanelConnection;
  /** When the connection was made, in milliseconds since 1970. */
  since: number | undefined;
  /** The name of the channel and the community, or of the call. */
  place: ReactNode;
  onDisconnect: () => void;
  /** The camera and screen-share buttons. */
  children: ReactNode;
}

/** Keeps the second half of a double click on "Disconnect" from pressing the channel that lies below the closed panel. */
function ignoreSecondHalf() {
  const handleClick = (event: MouseEvent) => {
    if (!isSecondHalf(event)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener("click", handleClick, { capture: true, once: true });
}

export const VoicePanel = observer(function VoicePanel({
  connection,
  since,
  place,
  onDisconnect,
  children,
}: VoicePanelProps) {
  const { status, currentLatency } = connection;
  const { noiseSuppression } = VoiceSettingsStore;
  const isConnected = status === "connected";

  return (
    // It appears over the channel list, where the user may have double-clicked the channel.
    <section className={classes(styles.panel, delayed.delayed)} aria-label={t`Voice Connection`}>
      <div className={styles.status}>
        <Tooltip
          text={isConnected && (currentLatency === null ? t`Measuring latency...` : t`Ping: ${currentLatency}ms`)}
        >
          <span className={styles.signal}>
            <SignalStrengthIcon latency={isConnected ? currentLatency : null} />
          </span>
        </Tooltip>
        <Popout
          uniqueId="voice-details-popout"
          position="top-start"
          offsetMainAxis={16}
          ariaLabel={t`Voice Connection`}
          render={() => <VoiceConnectionDetailsPopout connection={connection} />}
        >
          <button type="button" className={styles.state} data-status={status} aria-live="polite">
            {isConnected ? t`Voice Connected` : t`Connecting...`}
          </button>
        </Popout>
        <span className={styles.timer}>{isConnected && since !== undefined && <ConnectedTimer since={since} />}</span>
        <PanelButton
          Icon={WaveformIcon}
          weight="bold"
          label={noiseSuppression ? t`Disable Noise Suppression` : t`Enable Noise Suppression`}
          tone={noiseSuppression ? "on" : undefined}
          onClick={() => updateVoiceSettings({ noiseSuppression: !noiseSuppression })}
        />
        <PanelButton
          Icon={PhoneDisconnectIcon}
          label={t`Disconnect`}
          data-ends-sending
          onClick={() => {
            ignoreSecondHalf();
            onDisconnect();
          }}
        />
      </div>
      <div className={styles.details}>
        {place}
        <DeviceBadge connection={connection} />
      </div>
      <div className={styles.media}>{children}</div>
    </section>
  );
});
