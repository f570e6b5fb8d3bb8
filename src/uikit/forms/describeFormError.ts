import { t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/HTTPResponseError";
import type { ApiError } from "@/core/wire";

/** What a person is told about a request that failed: a message for each field that is at fault, or one for all. */
export interface FormErrors {
  fields?: Record<string, string>;
  message?: string;
}

export function describeFormError(error: unknown): FormErrors {
  const { code, errors, message } = ((error instanceof HTTPResponseError && error.body) || {}) as Partial<ApiError>;
  if (code === "INVALID_FORM_BODY" && errors?.length) {
    return { fields: Object.fromEntries(errors.map((entry) => [entry.path, entry.message])) };
  }
  return { message: message ?? t`An unexpected error occurred. Please try again.` };
}

/** The same for places without fields. */
export function inOneLine({ fields = {}, message }: FormErrors): string {
  return message ?? Object.values(fields).join(" ");
}
