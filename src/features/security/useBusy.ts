import { useState } from "react";

/** Runs a button's action, and says whether it is still running. */
export function useBusy(action: () => Promise<unknown>) {
  const [isBusy, setIsBusy] = useState(false);
  function run() {
    setIsBusy(true);
    void action().finally(() => setIsBusy(false));
  }
  return { submitting: isBusy, onClick: run };
}
