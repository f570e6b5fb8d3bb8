import { expect, test } from "vitest";
import type { PrivateUser } from "@/core/wire/users";
import { UserRecord } from "@/stores/users/UserRecord";
import type { SubscriptionState } from "./subscriptionStatus";
import { getSubscriptionStatus } from "./subscriptionStatus";

const NOW = Date.parse("2026-06-01T00:00:00Z");
const inDays = (days: number) => new Date(NOW + days * 86_400_000).toISOString();
const monthly = { premium_type: 1, premium_billing_cycle: "monthly" } as const;

test.each<[Partial<PrivateUser>, SubscriptionState | "no card"]>([
  [{ premium_type: 0 }, "no card"],
  [{ ...monthly, premium_until: inDays(5) }, "active"],
  [{ ...monthly, premium_until: inDays(5), premium_will_cancel: true }, "canceling"],
  [{ premium_type: 1, premium_until: inDays(5) }, "gift"],
  [{ premium_type: 2, premium_until: inDays(-10) }, "lifetime"],
  [{ ...monthly, premium_until: inDays(-3) }, "grace"],
  [{ premium_type: 0, premium_until: inDays(-10) }, "expired"],
  [{ premium_type: 0, premium_until: inDays(-31) }, "no card"],
  [{ premium_type: 0, premium_until: inDays(-1), premium_will_cancel: true }, "no card"],
])("the subscription of a user with %j: %s", (fields, expected) => {
  const user = new UserRecord({ id: "1", ...fields } as PrivateUser);
  const { state, shouldShowPremiumCard } = getSubscriptionStatus(user, NOW);
  expect(shouldShowPremiumCard ? state : "no card").toBe(expected);
});

test("an ended gift is distinguished from an ended subscription", () => {
  const read = (fields: Partial<PrivateUser>) =>
    getSubscriptionStatus(new UserRecord({ id: "1", premium_until: inDays(-2), ...fields } as PrivateUser), NOW);
  expect(read({ premium_type: 1 })).toMatchObject({ state: "grace", hasGiftEnded: true, isGiftSubscription: false });
  expect(read(monthly)).toMatchObject({ state: "grace", hasGiftEnded: false });
});
