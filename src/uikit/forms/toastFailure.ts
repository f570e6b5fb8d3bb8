import { ToastStore } from "../toasts/ToastStore";
import { describeFormError, inOneLine } from "./describeFormError";

/** Says why a request failed, where no form can, after the `summary` of what failed. An aborted one is no failure. */
export function toastFailure(error: unknown, summary?: string): void {
  if ((error as Error).name === "AbortError") return;
  const reason = inOneLine(describeFormError(error, summary && ""));
  ToastStore.error([summary, reason].filter(Boolean).join(summary?.endsWith(".") ? " " : ": "));
}

/** The same for the action of a confirmation, which stays open as long as the action rejects. */
export function toastAndRethrow(error: unknown): never {
  toastFailure(error);
  throw error;
}
