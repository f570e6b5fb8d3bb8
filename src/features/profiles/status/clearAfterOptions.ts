import { t } from "@lingui/core/macro";
import { getFormatLocale } from "@/core/i18n/i18n";
import { formatDate } from "@/core/util/DateUtils";

/** How long a custom status can stay, in minutes. */
export const CLEAR_AFTER = [
  { minutes: 1440, label: () => t`24 hours` },
  { minutes: 240, label: () => t`4 hours` },
  { minutes: 60, label: () => t`1 hour` },
  { minutes: 30, label: () => t`30 minutes` },
  { minutes: null, label: () => t`Don't clear` },
];

const midnightOf = (time: number) => new Date(time).setHours(0, 0, 0, 0);

/** Describes a time in the future, for example "today at 14:30". */
export function describeEnd(time: number, now: number): string {
  const days = Math.round((midnightOf(time) - midnightOf(now)) / 86_400_000);
  const day = [t`today`, t`tomorrow`][days] ?? formatDate(time, { weekday: "short", month: "short", day: "numeric" });
  const clock = new Intl.DateTimeFormat(getFormatLocale(), { hour: "2-digit", minute: "2-digit", hourCycle: "h23" });
  return t`${{ day }} at ${{ time: clock.format(time) }}`;
}
