import { t } from "@lingui/core/macro";
import { formatDateTime } from "@/core/util/DateUtils";
import { serverNow } from "@/core/util/serverClock";
import type { MuteConfig } from "@/core/wire/settings";

/** Returns undefined if there is no mute or it has ended. */
export function getMuteStatusLabel(isMuted: boolean, config: MuteConfig | null | undefined): string | undefined {
  if (!isMuted) return undefined;
  if (!config?.end_time) return t({ message: "Muted", context: "notifications" });
  return Date.parse(config.end_time) > serverNow()
    ? t`Muted until ${{ time: formatDateTime(config.end_time) }}`
    : undefined;
}

export const getNotificationLevelLabel = (level: number): string | undefined =>
  [t`All Messages`, t`Only @mentions`, t`Nothing`, t`Use Category Default`][level];

/** The levels that can be chosen: all messages, mentions, nothing. */
export const NOTIFICATION_LEVELS = [0, 1, 2] as const;
/** Follows the category, or else the community. */
export const INHERIT_LEVEL = 3;
