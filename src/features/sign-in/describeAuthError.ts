import { plural, t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/HTTPResponseError";
import type { ApiError } from "@/core/wire";

/** What a person is told about a request that failed: a message for each field that is at fault, or one for all. */
export interface AuthErrors {
  fields?: Record<string, string>;
  message?: string;
}

export function describeAuthError(error: unknown): AuthErrors {
  if (error instanceof Error && (error.name === "NetworkError" || error.name === "TimeoutError")) {
    return { message: t`We can't reach Nembra right now. Check your connection and try again.` };
  }
  const body = ((error instanceof HTTPResponseError && error.body) || {}) as Partial<ApiError>;
  if (body.code === "INVALID_FORM_BODY" && body.errors?.length) {
    return { fields: Object.fromEntries(body.errors.map(({ path, message }) => [path, message])) };
  }
  if (body.retry_after) {
    const seconds = Math.ceil(body.retry_after);
    return {
      message: plural(
        { seconds },
        { one: "Too many attempts. Try again in # second.", other: "Too many attempts. Try again in # seconds." },
      ),
    };
  }
  return { message: body.message ?? t`Something went wrong on our side. Try again in a moment.` };
}

/** The same for places without fields. */
export function describeInOneLine(error: unknown): string {
  const { fields = {}, message } = describeAuthError(error);
  return message ?? Object.values(fields).join(" ");
}
