import { t } from "@lingui/core/macro";
import { serverNow } from "@/core/util/serverClock";
import type { MuteConfig } from "@/core/wire/settings";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** The durations that a mute can have, in milliseconds. Null lasts until the user ends it. */
export const getMuteDurationOptions = (): { label: string; value: number | null }[] => [
  { label: t`For 15 Minutes`, value: 15 * MINUTE },
  { label: t`For 1 Hour`, value: HOUR },
  { label: t`For 3 Hours`, value: 3 * HOUR },
  { label: t`For 8 Hours`, value: 8 * HOUR },
  { label: t`For 24 Hours`, value: 24 * HOUR },
  { label: t`Until I turn it back on`, value: null },
];

export const buildMuteConfig = (duration: number | null): MuteConfig | null =>
  duration === null
    ? null
    : { selected_time_window: duration, end_time: new Date(serverNow() + duration).toISOString() };
