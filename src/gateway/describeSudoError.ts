import { t } from "@lingui/core/macro";
import { HTTPResponseError } from "@/core/HTTPResponseError";
import type { ApiError } from "@/core/wire";

/** Why the proof was refused. One field is shown at a time, so whatever the platform says is about that one. */
export function describeSudoError(error: unknown): string | undefined {
  if (!error) return undefined;
  const { errors, message } = ((error instanceof HTTPResponseError && error.body) || {}) as Partial<ApiError>;
  return (
    errors?.map((entry) => entry.message).join(" ") || message || t`An unexpected error occurred. Please try again.`
  );
}
