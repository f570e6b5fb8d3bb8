import { useLingui } from "@lingui/react/macro";
import { MonitorIcon } from "@phosphor-icons/react/dist/csr/Monitor";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { VideoCameraSlashIcon } from "@phosphor-icons/react/dist/csr/VideoCameraSlash";
import { useState } from "react";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { clamp } from "@/core/util/clamp";
import { PanelButton } from "./PanelButton";
import type { PanelConnection } from "./PanelConnection";
import { VoicePanel } from "./VoicePanel";
import styles from "./VoicePanel.module.css";

const mockConnection: PanelConnection = {
  status: "connected",
  connectionId: "mock-device-1",
  isMobile: false,
  endpoint: "voice.nembra.example:443",
  currentLatency: 42,
  averageLatency: 45,
  latencyHistory: Array.from({ length: 30 }, (_, index) => ({
    latency: clamp(45 + 15 * Math.sin(index / 3) + 10 * Math.random() - 5, 20, 80),
    timestamp: Date.now() - (30 - index) * 1000,
  })),
};

/** The voice panel with made-up values, for the developer option. */
export function MockVoiceConnectionStatus() {
  const { t } = useLingui();
  const [since] = useState(() => Date.now() - 312_000);
  return (
    <VoicePanel
      connection={mockConnection}
      since={since}
      onDisconnect={() => DeveloperOptionsStore.updateOption("forceShowVoiceConnection", false)}
      place={
        <span className={styles.detail}>
          <SpeakerHighIcon size={14} />
          <span>general / Mock Guild</span>
        </span>
      }
    >
      <PanelButton className={styles.mediaButton} Icon={VideoCameraSlashIcon} label={t`Turn On Camera`} />
      <PanelButton className={styles.mediaButton} Icon={MonitorIcon} label={t`Share Your Screen`} />
    </VoicePanel>
  );
}
