import { plural, t } from "@lingui/core/macro";
import { describeDuration } from "@/core/util/describeDuration";
import { serverNow } from "@/core/util/serverClock";

const HOUR = 3600;

export const getMaxAgeOptions = () => [
  { value: 0, label: t`Never` },
  { value: HOUR / 2, label: t`30 minutes` },
  { value: HOUR, label: t`1 hour` },
  { value: 6 * HOUR, label: t`6 hours` },
  { value: 12 * HOUR, label: t`12 hours` },
  { value: 24 * HOUR, label: t`1 day` },
  { value: 7 * 24 * HOUR, label: t`7 days` },
];

export const describeUses = (count: number): string => plural(count, { one: "# use", other: "# uses" });

export const getMaxUsesOptions = (noLimit: string) =>
  [0, 1, 5, 10, 25, 50, 100].map((count) => ({
    value: count,
    label: count ? describeUses(count) : noLimit,
  }));

/** Returns the time left in the largest whole unit, with a tolerance: a new 7-day link must not show "6 days". */
export function describeTimeLeft(expiresAt: string, now = serverNow()): string {
  const minutes = Math.max(1, Math.round((Date.parse(expiresAt) - now) / 60_000));
  const hours = Math.floor((minutes + (minutes < 55 ? 0 : 3)) / 60);
  const days = Math.floor(hours / 24);
  return describeDuration(days * 24 * HOUR || hours * HOUR || minutes * 60);
}
