import type { ReactNode } from "react";
import { isAbortError } from "@/core/http/httpTransport";
import { describeFormError, inOneLine } from "../forms/describeFormError";
import { openAlert } from "./dialogs";

/** Tells of a failed request, and why it failed, unless it was aborted because its account was left. */
export function alertFailure(error: unknown, title: string, message: ReactNode): void {
  if (isAbortError(error)) return;
  const reason = inOneLine(describeFormError(error, ""));
  void openAlert({
    title,
    message: (
      <>
        {message} {reason}
      </>
    ),
  });
}
