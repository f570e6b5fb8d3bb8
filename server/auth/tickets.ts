import { randomBytes } from "node:crypto";
import type { Id } from "../../src/core/wire/common.ts";
import { Refusal } from "../http/refusal.ts";
import { acceptOnArrival } from "../invites/acceptInvite.ts";
import { type Account, state } from "../state.ts";
import { type Device, openLogin } from "./logins.ts";

/** A login whose password was right and that waits for a further step. */
interface Ticket {
  userId: Id;
  device: Device;
  /** Resolves once the user has confirmed the new location by mail. */
  confirmation: PromiseWithResolvers<void>;
}

const tickets = new Map<string, Ticket>();

export function openTicket(userId: Id, device: Device): string {
  const name = randomBytes(18).toString("base64url");
  tickets.set(name, { userId, device, confirmation: Promise.withResolvers() });
  return name;
}

export function ticketNamed(name: unknown): Ticket & { account: Account } {
  const ticket = tickets.get(String(name));
  if (!ticket) throw new Refusal(400, "TICKET_EXPIRED", "This took too long. Please sign in again.");
  return { ...ticket, account: state.accounts.get(ticket.userId)! };
}

/** The last step of every login. Also reopens a closed account and accepts the invite that led to the login. */
export function completeLogin(userId: Id, device: Device, inviteCode?: unknown) {
  state.accounts.get(userId)!.closure = null;
  acceptOnArrival(userId, inviteCode);
  return { token: openLogin(userId, device).token, user_id: userId };
}

/** Consumes the ticket and signs its device in. */
export function redeem(name: unknown, inviteCode?: unknown) {
  const { userId, device } = ticketNamed(name);
  tickets.delete(String(name));
  return completeLogin(userId, device, inviteCode);
}
