import { useLingui } from "@lingui/react/macro";
import type { LatencySample } from "@/voice/room/VoiceStatsManager";
import styles from "./VoicePanel.module.css";

const [LEFT, RIGHT, TOP, BOTTOM] = [40, 290, 10, 100];

/** Draws the last 30 latency samples. */
export function LatencyGraph({ history }: { history: readonly LatencySample[] }) {
  const { t } = useLingui();
  const samples = history.slice(-30);
  const scale = Math.max(0, ...samples.map(({ latency }) => latency)) + 10;
  const xOf = (index: number) => LEFT + (index / Math.max(samples.length - 1, 1)) * (RIGHT - LEFT);
  const yOf = (latency: number) => BOTTOM - (latency / scale) * (BOTTOM - TOP);

  return (
    <svg className={styles.graph} viewBox="0 0 300 120" role="img" aria-label={t`Latency graph`}>
      {[0, 1, 2, 3, 4].map((step) => {
        const latency = Math.round((scale / 4) * step);
        return (
          <g key={step}>
            <line x1={LEFT} x2={RIGHT} y1={yOf(latency)} y2={yOf(latency)} />
            <text x={LEFT - 5} y={yOf(latency)} textAnchor="end" dominantBaseline="middle">
              {t`${latency}ms`}
            </text>
          </g>
        );
      })}
      <line x1={LEFT} x2={LEFT} y1={TOP} y2={BOTTOM} />
      <polyline
        points={samples.map(({ latency }, index) => `${xOf(index)},${yOf(latency)}`).join(" ")}
        fill="none"
        stroke="var(--accent-success)"
        strokeWidth={1.5}
      />
      {samples.map(({ latency, timestamp }, index) => (
        <circle key={timestamp} cx={xOf(index)} cy={yOf(latency)} r={2} fill="var(--accent-success)" />
      ))}
    </svg>
  );
}
