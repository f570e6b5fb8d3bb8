import { randomInt } from "node:crypto";
import { Refusal } from "../http/refusal.ts";
import { sendMail } from "./outbox.ts";

const PAUSE_MS = 30_000;
const LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

const lastSent = new Map<string, number>();

/** Rate-limits mail per kind and address. */
function demandCooldown(to: string, kind: string): void {
  const wait = (lastSent.get(kind + to) ?? 0) + PAUSE_MS - Date.now();
  if (wait > 0)
    throw new Refusal(429, "RATE_LIMITED", "Wait a moment before the next try.", { retry_after: wait / 1000 });
  lastSent.set(kind + to, Date.now());
}

/** Sends six digits by SMS. */
export function textCode(to: string, kind: string): string {
  demandCooldown(to, kind);
  const code = String(randomInt(1_000_000)).padStart(6, "0");
  sendMail({ to, kind, code });
  return code;
}

export const word = (length: number): string =>
  Array.from({ length }, () => LETTERS[randomInt(LETTERS.length)]).join("");

/** Sends a code like "ABCD-1234" by mail. */
export function mailCode(to: string, kind: string): string {
  demandCooldown(to, kind);
  const code = `${word(4)}-${word(4)}`;
  sendMail({ to, kind, code });
  return code;
}

export function mailLink(to: string, kind: string, link: string): void {
  demandCooldown(to, kind);
  sendMail({ to, kind, link });
}

/** When the client may offer to resend. */
export const nextSending = (): string => new Date(Date.now() + PAUSE_MS).toISOString();
