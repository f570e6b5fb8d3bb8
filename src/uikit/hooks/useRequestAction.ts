import { toastReason } from "../forms/toastFailure";
import { ToastStore } from "../toasts/ToastStore";
import { useBusy } from "./useBusy";

interface Messages {
  success?: string;
  failure: string;
}

/** `useBusy` for a request whose outcome is shown in a toast. */
export function useRequestAction() {
  const [isBusy, runAlone] = useBusy();
  const run = (request: () => Promise<unknown>, { success, failure }: Messages) =>
    runAlone(async () => {
      try {
        await request();
        if (success) ToastStore.success(success);
      } catch (error) {
        toastReason(error, failure);
      }
    });
  return [isBusy, run] as const;
}
