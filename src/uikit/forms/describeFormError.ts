import { t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import type { ApiError } from "@/core/wire/common";

/** What a person is told about a request that failed: a message for each field that is at fault, or one for all. */
export interface FormErrors {
  fields?: Record<string, string>;
  message?: string;
}

/** `fallback` is for failures that the platform has no words for. */
export function describeFormError(
  error: unknown,
  fallback = t`An unexpected error occurred. Please try again.`,
): FormErrors {
  const { code, errors, message } = ((error instanceof HTTPResponseError && error.body) || {}) as Partial<ApiError>;
  if (code === "INVALID_FORM_BODY" && errors?.length) {
    return { fields: Object.fromEntries(errors.map((entry) => [entry.path, entry.message])) };
  }
  return { message: message ?? fallback };
}

/** The same for places without fields. */
export function inOneLine({ fields = {}, message }: FormErrors): string {
  return message ?? Object.values(fields).join(" ");
}
