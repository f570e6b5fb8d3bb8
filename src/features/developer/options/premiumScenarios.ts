/*
 * Offers ready-made subscription states and writes a chosen one into the developer options as
 * overrides. A scenario holds day offsets rather than dates, so it stays correct whenever it is
 * applied. Applying one turns the offsets into ISO times based on the server's clock and sets the
 * whole group of premium overrides together.
 */
import { t } from "@lingui/core/macro";
import { serverNow } from "@/core/util/serverClock";
import { updateDeveloperOptions } from "./updateDeveloperOption";

const DAY = 86_400_000;

/** Absent fields are not overridden. `days` are the start and end of the subscription, counted from now. */
interface PremiumScenario {
  label: string;
  type?: 0 | 1 | 2;
  hasPurchased?: boolean;
  /**
   * Negative numbers lie in the past. Without `until` there is no end date, as for the lifetime
   * scenario.
   */
  days?: [since: number, until?: number];
  cycle?: "monthly" | "yearly";
  /**
   * Unlike the other fields, its absence means false as soon as `type` is given.
   */
  willCancel?: true;
}

/**
 * A function rather than a constant, so that the labels are translated at each call, in the
 * language then active.
 */
export const getPremiumScenarios = (): PremiumScenario[] => [
  { label: t`Free User (No Purchases)`, type: 0, hasPurchased: false },
  { label: t`Free User (With Purchase History)`, type: 0, hasPurchased: true },
  { label: t`Active Monthly Subscriber`, type: 1, hasPurchased: true, days: [-15, 15], cycle: "monthly" },
  {
    label: t`Active Monthly Subscriber (Cancellation Scheduled)`,
    type: 1,
    hasPurchased: true,
    days: [-20, 10],
    cycle: "monthly",
    willCancel: true,
  },
  { label: t`Active Yearly Subscriber`, type: 1, hasPurchased: true, days: [-180, 185], cycle: "yearly" },
  {
    label: t`Active Yearly Subscriber (Cancellation Scheduled)`,
    type: 1,
    hasPurchased: true,
    days: [-250, 60],
    cycle: "yearly",
    willCancel: true,
  },
  { label: t`Gift – Active (No Purchase History)`, type: 1, hasPurchased: false, days: [-10, 20] },
  { label: t`Gift – Active (Has Purchase History)`, type: 1, hasPurchased: true, days: [-5, 60] },
  { label: t`Gift – Expiring Soon`, type: 1, hasPurchased: false, days: [-25, 1] },
  { label: t`Gift – Grace Period (Still Have Access)`, type: 1, hasPurchased: false, days: [-31, -1] },
  { label: t`Gift – Expired (Within 30 Days)`, type: 0, hasPurchased: false, days: [-35, -5] },
  { label: t`Grace Period (Still Have Access)`, type: 1, hasPurchased: true, days: [-31, -1], cycle: "yearly" },
  { label: t`Expired (Within 30 Days)`, type: 0, hasPurchased: true, days: [-35, -5], cycle: "yearly" },
  { label: t`Expired (Over 30 Days Ago)`, type: 0, hasPurchased: true, days: [-65, -35], cycle: "yearly" },
  { label: t`Lumenary (Lifetime #42)`, type: 2, hasPurchased: true, days: [-365] },
  { label: t`Reset to Actual Values` },
];

export function applyPremiumScenario({ type, hasPurchased, days, cycle, willCancel }: PremiumScenario): void {
  const now = serverNow();
  // Compares with undefined, so an offset of 0 would mean now and not null. With `days: [-15,
  // 15]`, the subscription began 15 days ago and ends in 15 days.
  const toTime = (offset?: number) => (offset === undefined ? null : new Date(now + offset * DAY).toISOString());
  // Writes null for what a scenario leaves out, so nothing remains of the one applied before. The
  // last scenario has only a label, so it sets all six to null.
  updateDeveloperOptions({
    premiumTypeOverride: type ?? null,
    hasEverPurchasedOverride: hasPurchased ?? null,
    premiumSinceOverride: toTime(days?.[0]),
    premiumUntilOverride: toTime(days?.[1]),
    premiumBillingCycleOverride: cycle ?? null,
    premiumWillCancelOverride: type === undefined ? null : (willCancel ?? false),
  });
}
