import { useRef, useState } from "react";

/** Runs one action at a time: presses are ignored while an action is running. */
export function useBusy() {
  const [isBusy, setIsBusy] = useState(false);
  const isInFlight = useRef(false);

  async function run(action: () => Promise<unknown>): Promise<void> {
    if (isInFlight.current) return;
    isInFlight.current = true;
    setIsBusy(true);
    try {
      await action();
    } finally {
      isInFlight.current = false;
      setIsBusy(false);
    }
  }
  return [isBusy, run] as const;
}

/** Returns the props of a `Button` that is busy while `action` runs. The action must handle its own errors. */
export function useBusyButton(action: () => Promise<unknown>) {
  const [submitting, run] = useBusy();
  return { submitting, onClick: () => void run(action) };
}
