import { useRef, useState } from "react";

/** Runs one action at a time: a second press is ignored while the first is running. */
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

/** The props of a `Button` whose action reports its own outcome. */
export function useBusyButton(action: () => Promise<unknown>) {
  const [submitting, run] = useBusy();
  return { submitting, onClick: () => void run(action) };
}
