import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { Gift } from "@/core/wire/account";
import { count, listOf, nullable, shape, string, time } from "@/core/wire/normalize/fields";
import { normalizeUser } from "@/core/wire/normalize/users";
import { UserStore } from "@/stores/users/UserStore";

const DAY_MS = 86_400_000;

const request = loggedRequests("Gifts");

export type GiftEntry = Pick<Gift, "code" | "duration_months" | "created_at" | "redeemed_at" | "redeemed_by">;

const normalizeGift = shape<GiftEntry>({
  code: string,
  duration_months: count,
  created_at: time,
  redeemed_at: nullable(time),
  redeemed_by: nullable(normalizeUser),
});

function createMockGift(): GiftEntry {
  const { mockGiftDurationMonths, mockGiftRedeemed } = DeveloperOptionsStore;
  const daysAgo = (days: number) => new Date(Date.now() - days * DAY_MS).toISOString();
  return {
    code: "MOCK-GIFT-TEST-1234",
    duration_months: mockGiftDurationMonths,
    created_at: daysAgo(7),
    redeemed_at: mockGiftRedeemed ? daysAgo(2) : null,
    redeemed_by: (mockGiftRedeemed && UserStore.currentUser?.toJSON()) || null,
  };
}

/** Returns the gifts that the user has bought. */
export async function fetchUserGifts({ signal }: { signal: AbortSignal }): Promise<GiftEntry[]> {
  if (DeveloperOptionsStore.mockGiftInventory) return [createMockGift()];
  return listOf(normalizeGift)(await request("fetch user gifts", HttpClient.get({ url: "/users/@me/gifts", signal })));
}
