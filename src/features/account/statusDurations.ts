import { t } from "@lingui/core/macro";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** How long a status can last, with the labels for the menu and for the phone's list. */
export const STATUS_DURATIONS = [
  { ms: 15 * MINUTE, menuLabel: () => t`For 15 minutes`, listLabel: () => t`15 minutes` },
  { ms: HOUR, menuLabel: () => t`For 1 Hour`, listLabel: () => t`1 hour` },
  { ms: 8 * HOUR, menuLabel: () => t`For 8 Hours`, listLabel: () => t`8 hours` },
  { ms: 24 * HOUR, menuLabel: () => t`For 24 Hours`, listLabel: () => t`24 hours` },
  { ms: 72 * HOUR, menuLabel: () => t`For 3 days`, listLabel: () => t`3 days` },
  { ms: null, menuLabel: () => t`Forever`, listLabel: () => t`Until I change it` },
] as const;

/** Explains what a status does, shown with its name. */
export const STATUS_HINTS: Partial<Record<string, () => string>> = {
  dnd: () => t`You won't receive notifications on desktop`,
  invisible: () => t`You'll appear offline`,
};
