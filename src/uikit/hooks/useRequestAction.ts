import { useRef, useState } from "react";
import { isAbortError } from "@/core/http/httpTransport";
import { ToastStore } from "../toasts/ToastStore";

interface Messages {
  success?: string;
  failure: string;
}

/** A button's request: busy while it runs, deaf to a second press, and its outcome told in a toast. */
export function useRequestAction() {
  const [isBusy, setIsBusy] = useState(false);
  const isInFlight = useRef(false);

  async function run(request: () => Promise<unknown>, { success, failure }: Messages): Promise<void> {
    if (isInFlight.current) return;
    isInFlight.current = true;
    setIsBusy(true);
    try {
      await request();
      if (success) ToastStore.success(success);
    } catch (error) {
      if (!isAbortError(error)) ToastStore.error(failure);
    } finally {
      isInFlight.current = false;
      setIsBusy(false);
    }
  }
  return [isBusy, run] as const;
}
