import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";

const request = loggedRequests("Premium");

/** The shop's pages are opened outside the program. */
interface Page {
  url: string;
}

const openedPage = async (what: string, path: string, body?: object) =>
  (await request(what, HttpClient.post<Page>(path, body))).url;

/** Where subscribers find their invoices and ways to pay. */
export const createCustomerPortalSession = () =>
  openedPage("create customer portal session", "/premium/customer-portal");

export const createCheckoutSession = (priceId: string, isGift = false) =>
  openedPage("create checkout session", `/stripe/checkout/${isGift ? "gift" : "subscription"}`, { price_id: priceId });

export const cancelSubscriptionAtPeriodEnd = () =>
  request("cancel subscription at period end", HttpClient.post("/premium/cancel-subscription"));

export const reactivateSubscription = () =>
  request("reactivate subscription", HttpClient.post("/premium/reactivate-subscription"));

// The communities that come with the paid tiers, for those who have left them.
export const rejoinLumenaryGuild = () => request("rejoin Lumenary guild", HttpClient.post("/premium/lumenary/rejoin"));

export const rejoinOperatorGuild = () => request("rejoin Operator guild", HttpClient.post("/premium/operator/rejoin"));
