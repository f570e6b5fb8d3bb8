import type { ReactNode } from "react";
import { isAbortError } from "@/core/http/httpTransport";
import { openAlert } from "@/uikit/modals/dialogs";

/** Tells of a failed request, unless it was aborted because its account was left. */
export function alertFailure(error: unknown, title: string, message: ReactNode): void {
  if (!isAbortError(error)) void openAlert({ title, message });
}
