import { t } from "@lingui/core/macro";

const MIN_LENGTH = 8;

/** A form rule for new passwords. */
export const checkNewPassword = (password: string): string | undefined =>
  password.length < MIN_LENGTH ? t`Use at least 8 characters.` : undefined;
