import { describeFormError, inOneLine } from "../forms/describeFormError";
import { ToastStore } from "./ToastStore";

/** Tells what failed and the server's reason. Requests aborted by an account switch stay silent. */
export function toastFailure(summary: string, error: unknown): void {
  if (error instanceof Error && error.name === "AbortError") return;
  const reason = inOneLine(describeFormError(error, ""));
  const separator = /[.!?]$/.test(summary) ? " " : ": ";
  ToastStore.error(reason ? summary + separator + reason : summary);
}
