import { t } from "@lingui/core/macro";

const MIN_LENGTH = 8;

/** A form's rule for a password that is being chosen. */
export const checkNewPassword = (password: string): string | undefined =>
  password.length < MIN_LENGTH ? t`Use at least 8 characters.` : undefined;
