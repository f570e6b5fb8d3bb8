import { t } from "@lingui/core/macro";

export const MAX_NAME_LENGTH = 100;

export const requireName = (name: string) => !name.trim() && t`Enter a name.`;
