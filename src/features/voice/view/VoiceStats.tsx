import { t } from "@lingui/core/macro";
import { ArrowsClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowsClockwise";
import { MicrophoneIcon } from "@phosphor-icons/react/dist/csr/Microphone";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { formatDuration } from "@/core/util/formatDuration";
import { formatPercent } from "@/core/util/formatNumber";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { formatBitrate, gradeStat } from "./statFormats";
import styles from "./VoiceStats.module.css";

type Row = [name: string, value: string | number, grade?: string];

const section = (rows: Row[], heading?: ReactNode) => (
  <section className={styles.section}>
    {heading && <h4>{heading}</h4>}
    <dl>
      {rows.map(([name, value, grade]) => (
        <div key={name}>
          <dt>{name}</dt>
          <dd dir="ltr" data-grade={grade}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  </section>
);

const mediaRows = (sent: number, received: number, loss: number): Row[] => [
  [t({ message: "Send", context: "outgoing bitrate" }), formatBitrate(sent)],
  [t`Receive`, formatBitrate(received)],
  [t`Packet Loss`, formatPercent(loss, 1), gradeStat("loss", loss)],
];

export const VoiceStats = observer(function VoiceStats() {
  const stats = MediaEngineFacade.room?.stats.voiceStats;
  if (!stats) return null;
  return (
    <>
      {section([
        [t`Duration`, formatDuration(stats.duration)],
        [t`Participants`, stats.participantCount],
      ])}
      {section(
        mediaRows(stats.audioSendBitrate, stats.audioRecvBitrate, stats.audioPacketLoss),
        <>
          <MicrophoneIcon size={16} weight="fill" />
          {t`Audio`}
        </>,
      )}
      {section(
        mediaRows(stats.videoSendBitrate, stats.videoRecvBitrate, stats.videoPacketLoss),
        <>
          <VideoCameraIcon size={16} weight="fill" />
          {t`Video`}
        </>,
      )}
      {section(
        [
          [t`Latency (RTT)`, `${stats.rtt} ms`, gradeStat("latency", stats.rtt)],
          [t`Jitter`, `${stats.jitter} ms`],
        ],
        <>
          <ArrowsClockwiseIcon size={16} weight="bold" />
          {t`Network`}
        </>,
      )}
      <p className={styles.footer}>{t`Stats update every second`}</p>
    </>
  );
});
