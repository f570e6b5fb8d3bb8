import type { ReactNode } from "react";
import { isAbortError } from "@/core/http/httpTransport";
import { describeFormError, joinFormErrors } from "../forms/describeFormError";
import { openAlert } from "./dialogs";

/** Opens an alert that says what has failed and why. Ignores aborted requests. */
export function alertFailure(error: unknown, title: string, message: ReactNode): void {
  if (isAbortError(error)) return;
  const reason = joinFormErrors(describeFormError(error, ""));
  void openAlert({
    title,
    message: (
      <>
        {message} {reason}
      </>
    ),
  });
}
