import { plural, t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import type { ApiError } from "@/core/wire/common";
import { describeFormError, type FormErrors, inOneLine } from "@/uikit/forms/describeFormError";

/** People who are not signed in yet have nobody to ask: they are told what to do next. */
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

/** The same for places without fields. */
export const describeInOneLine = (error: unknown): string => inOneLine(describeAuthError(error));
