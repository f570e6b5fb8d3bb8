import { apiPath } from "@/core/api/Endpoints";
import { FetchedEntries } from "@/core/http/FetchedEntries";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Gift } from "@/core/wire/account";
import { count, flag, optional, shape } from "@/core/wire/normalize/fields";
import { normalizeUser } from "@/core/wire/normalize/users";
import type { User } from "@/core/wire/users";
import { UserStore } from "@/stores/users/UserStore";

/** The fields of a gift that its card, dialog and landing page show. */
export type GiftPreview = Pick<Gift, "duration_months" | "redeemed"> & { created_by?: User };

const request = loggedRequests("Gifts");

/** Whether the user bought the gift. Its card then has no button to redeem it, but the gift inventory does. */
export const isOwnGift = (gift: GiftPreview): boolean =>
  gift.created_by !== undefined && gift.created_by.id === UserStore.currentUserId;

const normalizeGiftPreview = shape<GiftPreview>({
  duration_months: count,
  redeemed: flag,
  created_by: optional(normalizeUser),
});

/** Gifts by code. Every user of the instance who has the code may see the gift. */
export const GiftStore = new (class GiftStore {
  readonly gifts = new FetchedEntries(async (code) => {
    if (!RuntimeConfigStore.apiEndpoint) await RuntimeConfigStore.waitForInit();
    return normalizeGiftPreview(await request("fetch gift", HttpClient.get(apiPath`/gifts/${code}`)));
  });

  markAsRedeemed(code: string): void {
    const gift = this.gifts.get(code)?.data;
    if (gift) this.gifts.set(code, { status: "ready", data: { ...gift, redeemed: true } });
  }

  markAsInvalid(code: string): void {
    this.gifts.set(code, { status: "missing" });
  }
})();
