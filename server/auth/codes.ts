import { randomInt } from "node:crypto";
import { Refusal } from "../http/refusal.ts";
import { sendMail } from "./outbox.ts";

const PAUSE_MS = 30_000;
const LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

const lastSent = new Map<string, number>();

/** Throws 429 if the recipient was sent a code or link of this kind less than `PAUSE_MS` ago. */
function demandCooldown(to: string, kind: string): void {
  const wait = (lastSent.get(kind + to) ?? 0) + PAUSE_MS - Date.now();
  if (wait > 0)
    throw new Refusal(429, "RATE_LIMITED", "Wait a moment before the next try.", { retry_after: wait / 1000 });
  lastSent.set(kind + to, Date.now());
}

/** Sends a code of six digits by SMS and returns it. */
export function sendSmsCode(to: string, kind: string): string {
  demandCooldown(to, kind);
  const code = String(randomInt(1_000_000)).padStart(6, "0");
  sendMail({ to, kind, code });
  return code;
}

export const randomCode = (length: number): string =>
  Array.from({ length }, () => LETTERS[randomInt(LETTERS.length)]).join("");

/** Sends a code like "ABCD-1234" by mail and returns it. */
export function sendMailCode(to: string, kind: string): string {
  demandCooldown(to, kind);
  const code = `${randomCode(4)}-${randomCode(4)}`;
  sendMail({ to, kind, code });
  return code;
}

export function mailLink(to: string, kind: string, link: string): void {
  demandCooldown(to, kind);
  sendMail({ to, kind, link });
}

/** The time from which another code can be sent. */
export const nextSending = (): string => new Date(Date.now() + PAUSE_MS).toISOString();
