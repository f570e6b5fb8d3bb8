import { serverNow } from "@/core/util/serverClock";
import type { UserRecord } from "@/stores/users/UserRecord";

const DAY_MS = 86_400_000;
const GRACE_MS = 3 * DAY_MS;
const SHOW_EXPIRED_MS = 30 * DAY_MS;

export type SubscriptionState = "expired" | "grace" | "canceling" | "lifetime" | "gift" | "active";

/** Returns the state of the user's subscription, computed from their premium fields. */
export function getSubscriptionStatus(user: UserRecord, now = serverNow()) {
  const { premiumUntil, hasGiftTime, premiumWillCancel, isLumenary } = user;
  const isPremium = user.isPremium();
  const overdueMs = premiumUntil && !isLumenary && !premiumWillCancel ? now - premiumUntil.getTime() : 0;
  const isGiftSubscription = isPremium && hasGiftTime && overdueMs <= 0;
  const states: [SubscriptionState, boolean | undefined][] = [
    ["expired", overdueMs > GRACE_MS],
    ["grace", overdueMs > 0],
    ["canceling", premiumWillCancel],
    ["lifetime", isLumenary],
    ["gift", isGiftSubscription],
  ];
  return {
    state: states.find(([, holds]) => holds)?.[0] ?? "active",
    isPremium,
    isLumenary,
    /** Whether the user has premium now because of a gift. */
    isGiftSubscription,
    hasGiftEnded: hasGiftTime && overdueMs > 0,
    graceEndDate: premiumUntil && new Date(premiumUntil.getTime() + GRACE_MS),
    shouldShowPremiumCard: isPremium || (overdueMs > 0 && overdueMs <= SHOW_EXPIRED_MS),
  };
}

export type SubscriptionStatus = ReturnType<typeof getSubscriptionStatus>;
