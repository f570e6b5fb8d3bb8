import { plural, t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import type { ApiError } from "@/core/wire/common";
import { describeFormError, type FormErrors, joinFormErrors } from "@/uikit/forms/describeFormError";

/** Returns the messages for a failed request of the sign-in pages. They say what to do next. */
export function describeAuthError(error: unknown): FormErrors {
  const body = ((error instanceof HTTPResponseError && error.body) || {}) as Partial<ApiError>;
  if (body.retry_after) {
    const seconds = Math.ceil(body.retry_after);
    return {
      message: plural(
        { seconds },
        { one: "Too many attempts. Try again in # second.", other: "Too many attempts. Try again in # seconds." },
      ),
    };
  }
  return describeFormError(error, t`Something went wrong on our side. Try again in a moment.`);
}

/** Like `describeAuthError`, but in one line for places without fields. */
export const describeInOneLine = (error: unknown): string => joinFormErrors(describeAuthError(error));
