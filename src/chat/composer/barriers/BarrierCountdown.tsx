import { useEffect, useMemo, useReducer } from "react";
import styles from "./SendBarrier.module.css";

/** Shows the remaining time. It is computed from the clock, because timers run late in a background tab. */
export function BarrierCountdown({ timeRemaining }: { timeRemaining: number }) {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const endsAt = useMemo(() => Date.now() + timeRemaining, [timeRemaining]);
  const remaining = endsAt - Date.now();
  useEffect(() => {
    if (remaining <= 0) return;
    const timer = setTimeout(tick, remaining % 1000 || 1000);
    return () => clearTimeout(timer);
  });

  if (remaining <= 0) return null;
  const seconds = Math.ceil(remaining / 1000);
  return (
    <span role="timer" className={styles.countdown}>
      {Math.floor(seconds / 60)}:{String(seconds % 60).padStart(2, "0")}
    </span>
  );
}
