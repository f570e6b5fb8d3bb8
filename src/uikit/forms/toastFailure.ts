import { ToastStore } from "../toasts/ToastStore";
import { describeFormError, inOneLine } from "./describeFormError";

/** Says why a request failed, where no form can. An aborted one is no failure. */
export function toastFailure(error: unknown): void {
  if ((error as Error).name !== "AbortError") ToastStore.error(inOneLine(describeFormError(error)));
}

/** The same for the action of a confirmation, which stays open as long as the action rejects. */
export function toastAndRethrow(error: unknown): never {
  toastFailure(error);
  throw error;
}
