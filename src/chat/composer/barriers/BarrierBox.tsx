import type { ReactNode } from "react";
import { Button } from "@/uikit/buttons/Button";
import styles from "./SendBarrier.module.css";

export interface BarrierText {
  message: string;
  /** The way out. */
  action?: { text: string; run: () => unknown };
}

export function BarrierBox({ message, action, children }: BarrierText & { children?: ReactNode }) {
  return (
    <div className={styles.barrier}>
      <p role="status">{message}</p>
      {action && (
        <Button compact fitContent onClick={action.run}>
          {action.text}
        </Button>
      )}
      {children}
    </div>
  );
}
