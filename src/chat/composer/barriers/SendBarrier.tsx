import { Button } from "@/uikit/buttons/Button";
import { BarrierCountdown } from "./BarrierCountdown";
import type { BarrierText } from "./describeBarrier";
import styles from "./SendBarrier.module.css";

/** Shown instead of the composer if the user can't write in the channel. */
export function SendBarrier({ message, action, timeRemaining }: BarrierText) {
  return (
    <div className={styles.barrier}>
      <p role="status">{message}</p>
      {action && (
        <Button compact fitContent onClick={action.run}>
          {action.text}
        </Button>
      )}
      {timeRemaining ? <BarrierCountdown timeRemaining={timeRemaining} /> : null}
    </div>
  );
}
