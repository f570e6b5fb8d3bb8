import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";

const request = loggedRequests("Premium");

/** Checkout pages open outside the app. */
interface Page {
  url: string;
}

const openedPage = async (what: string, path: string, body?: object) =>
  (await request(what, HttpClient.post<Page>(path, body))).url;

/** The billing portal. */
export const createCustomerPortalSession = () =>
  openedPage("create customer portal session", "/premium/customer-portal");

export const createCheckoutSession = (priceId: string, isGift = false) =>
  openedPage("create checkout session", `/stripe/checkout/${isGift ? "gift" : "subscription"}`, { price_id: priceId });

export const cancelSubscriptionAtPeriodEnd = () =>
  request("cancel subscription at period end", HttpClient.post("/premium/cancel-subscription"));

export const reactivateSubscription = () =>
  request("reactivate subscription", HttpClient.post("/premium/reactivate-subscription"));

// Rejoining the guilds that come with the paid tiers.
export const rejoinLumenaryGuild = () => request("rejoin Lumenary guild", HttpClient.post("/premium/lumenary/rejoin"));

export const rejoinOperatorGuild = () => request("rejoin Operator guild", HttpClient.post("/premium/operator/rejoin"));
