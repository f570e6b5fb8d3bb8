import { Hono } from "hono";
import { html } from "hono/html";
import type { Gift } from "../../src/core/wire/account.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { PrivateUser } from "../../src/core/wire/users.ts";
import { word } from "../auth/codes.ts";
import { addGuild } from "../guilds/guilds.ts";
import { join } from "../guilds/members.ts";
import { badField, notFound, Refusal } from "../http/refusal.ts";
import { bodyOf, currentAccount, nothing } from "../http/request.ts";
import { isoTime, newId } from "../ids.ts";
import { type Account, state } from "../state.ts";
import { userView } from "../views.ts";
import { broadcastUser } from "./users.ts";

/** Subscriptions and gifts. There is no payment: checkout is a stub page. */
export const premium = new Hono();

const MONTH = 30 * 86_400_000;
const ORVANITE = 1;
const LUMENARY = 2;

/** The plans, with their length in months; 0 is lifetime. */
const PRICES = {
  monthly: { months: 1, isGift: false },
  yearly: { months: 12, isGift: false },
  lumenary: { months: 0, isGift: false },
  gift_1_month: { months: 1, isGift: true },
  gift_1_year: { months: 12, isGift: true },
  gift_lumenary: { months: 0, isGift: true },
} as const;
type Price = keyof typeof PRICES;

premium.get("/premium/price-ids", (c) => {
  currentAccount(c);
  const ids = Object.fromEntries(Object.keys(PRICES).map((price) => [price, `price_${price}`]));
  return c.json({ ...ids, lumenary_slots: { total: 1000, remaining: 274 } });
});

function grant({ user }: Account, months: number): Partial<PrivateUser> {
  const since = user.premium_since ?? isoTime();
  const owned = { premium_since: since, has_ever_purchased: true, premium_will_cancel: false };
  if (months === 0) return { ...owned, premium_type: LUMENARY, premium_until: null, premium_lifetime_sequence: 726 };
  const start = Math.max(Date.parse(user.premium_until ?? "") || 0, Date.now());
  return { ...owned, premium_type: ORVANITE, premium_until: isoTime(start + months * MONTH) };
}

const change = (account: Account, changes: Partial<PrivateUser>) => {
  Object.assign(account.user, changes);
  broadcastUser(account);
};

premium.post("/premium/:action{cancel-subscription|reactivate-subscription}", (c) => {
  change(currentAccount(c), { premium_will_cancel: c.req.param("action") === "cancel-subscription" });
  return nothing(c);
});

// ---- the shop

const orders = new Map<string, { userId: Id; price?: Price }>();

function order(userId: Id, price?: Price): { url: string } {
  const id = word(12);
  orders.set(id, { userId, ...(price && { price }) });
  return { url: `${state.origin}/outside/pay/${id}` };
}

premium.post("/premium/customer-portal", (c) => c.json(order(currentAccount(c).user.id)));

premium.post("/stripe/checkout/:kind{gift|subscription}", async (c) => {
  const { user } = currentAccount(c);
  const price = String((await bodyOf(c)).price_id).replace("price_", "") as Price;
  const isGift = c.req.param("kind") === "gift";
  if (PRICES[price]?.isGift !== isGift) throw badField("price_id", "This isn't for sale.");
  if (!isGift && user.premium_type === LUMENARY)
    throw new Refusal(400, "PREMIUM_PURCHASE_BLOCKED", "You already have everything there is.");
  return c.json(order(user.id, price));
});

export const shop = new Hono();

shop.get("/outside/pay/:order", (c) => {
  const { price } = orders.get(c.req.param("order")) ?? {};
  const button = (status: string, label: string) => html`<button name="status" value="${status}">${label}</button> `;
  return c.html(html`<!doctype html><title>Shop</title><body style="font:16px sans-serif;padding:3rem">
    <h1>${price ? (PRICES[price].isGift ? "A gift" : "A subscription") : "Your subscription"}</h1>
    <form method="post">${price ? button("success", "Pay") : ""}${button("cancel", "Cancel")}
    ${button("closed-billing-portal", "Close")}</form></body>`);
});

shop.post("/outside/pay/:order", async (c) => {
  const { userId, price } = orders.get(c.req.param("order")) ?? {};
  const account = state.accounts.get(userId ?? "");
  if (!account) throw notFound("This order");
  const status = String((await c.req.parseBody()).status);
  if (status === "success" && price) {
    orders.delete(c.req.param("order"));
    const { months, isGift } = PRICES[price];
    if (isGift) receiveGift(account, months);
    else change(account, { ...grant(account, months), premium_billing_cycle: billing(months) });
  }
  return c.redirect(`/premium-callback?status=${encodeURIComponent(status)}`, 303);
});

const billing = (months: number) => (months === 0 ? null : months === 12 ? "yearly" : "monthly");

// ---- gifts

const gifts = new Map<string, Gift>();

function receiveGift(account: Account, duration_months: number): void {
  const code = word(16);
  const created_by = userView(account.user.id);
  const open = { redeemed: false, redeemed_at: null, redeemed_by: null };
  gifts.set(code, { code, duration_months, created_at: isoTime(), created_by, ...open });
  const unread_gift_inventory_count = account.user.unread_gift_inventory_count + 1;
  change(account, { has_unread_gift_inventory: true, unread_gift_inventory_count, has_ever_purchased: true });
}

premium.get("/users/@me/gifts", (c) => {
  const { id } = currentAccount(c).user;
  return c.json([...gifts.values()].filter(({ created_by }) => created_by.id === id));
});

premium.get("/gifts/:code", (c) => {
  const gift = gifts.get(c.req.param("code"));
  if (!gift) throw notFound("This gift");
  return c.json(gift);
});

premium.post("/gifts/:code/redeem", (c) => {
  const account = currentAccount(c);
  const gift = gifts.get(c.req.param("code"));
  if (!gift) throw new Refusal(400, "UNKNOWN_GIFT_CODE", "This gift code doesn't exist.");
  if (gift.redeemed) throw new Refusal(400, "GIFT_CODE_ALREADY_REDEEMED", "Somebody has taken this gift already.");
  if (account.user.premium_type === LUMENARY && gift.duration_months > 0)
    throw new Refusal(400, "CANNOT_REDEEM_ORVANITE_WITH_LUMENARY", "You already have everything there is.");
  Object.assign(gift, { redeemed: true, redeemed_at: isoTime(), redeemed_by: userView(account.user.id) });
  change(account, grant(account, gift.duration_months));
  return nothing(c);
});

// ---- supporter guilds

premium.post("/premium/:club{lumenary|operator}/rejoin", (c) => {
  const { id } = currentAccount(c).user;
  const feature = c.req.param("club").toUpperCase();
  const known = [...state.guilds.values()].find(({ record: guild }) => guild.features.includes(feature));
  const name = feature === "LUMENARY" ? "Lumenaries" : "Operators";
  const guild = known ?? addGuild({ id: newId(), name, owner_id: id, features: [feature] });
  join(guild, id);
  return nothing(c);
});
