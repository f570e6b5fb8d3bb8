import { useLingui } from "@lingui/react/macro";
import styles from "./VoicePanel.module.css";

const SIZE = 16;
const STROKE = 2;
const [X, Y] = [STROKE / 2, SIZE - STROKE / 2];
const SWEEP_STEP_MS = 280;

const LEVELS = [
  { below: 50, arcs: 4, color: "var(--accent-success)" },
  { below: 100, arcs: 3, color: "var(--accent-warning)" },
  { below: 150, arcs: 2, color: "color-mix(in oklch, var(--accent-warning), var(--status-danger))" },
  { below: Number.POSITIVE_INFINITY, arcs: 1, color: "var(--status-danger)" },
];

/** A dot and four arcs. The higher the latency, the fewer are lit. Without a latency, they light up in turn. */
export function SignalStrengthIcon({ latency }: { latency: number | null }) {
  const { t } = useLingui();
  const level = latency === null ? undefined : LEVELS.find(({ below }) => latency < below);
  const look = (step: number) => {
    if (!level)
      return { className: `${styles.muted} ${styles.sweep}`, style: { animationDelay: `${step * SWEEP_STEP_MS}ms` } };
    return step <= level.arcs ? { style: { color: level.color } } : { className: styles.muted };
  };

  return (
    <svg
      width={SIZE}
      height={SIZE}
      role="img"
      aria-label={latency === null ? t`Signal strength loading` : t`Latency ${latency} milliseconds`}
      fill="none"
      strokeWidth={STROKE}
      strokeLinecap="round"
    >
      <circle cx={X} cy={Y} r={1.5} fill="currentColor" {...look(0)} />
      {[1, 2, 3, 4].map((step) => {
        const radius = (step * (SIZE - STROKE)) / 4;
        const arc = `M${X} ${Y - radius}A${radius} ${radius} 0 0 1 ${X + radius} ${Y}`;
        return <path key={step} d={arc} stroke="currentColor" {...look(step)} />;
      })}
    </svg>
  );
}
