import { randomBytes } from "node:crypto";
import type { Id } from "../../src/core/wire/common.ts";
import { Refusal } from "../http/refusal.ts";
import { type Account, state } from "../state.ts";
import { mailLink } from "./codes.ts";

/** The page that each kind of mail links to. */
const PAGES = {
  "reset-password": "/reset",
  "verify-email": "/verify",
  "authorize-ip": "/authorize-ip",
  "email-changed": "/wasntme",
};
type Kind = keyof typeof PAGES;

interface MailedLink {
  kind: Kind;
  userId: Id;
  /** The recipient's address. */
  email: string;
  /** The login ticket that opening the link approves. */
  ticket?: string;
}

const links = new Map<string, MailedLink>();

/** Mails a link that works once. */
export function sendLink(kind: Kind, { user }: Account, { email = user.email ?? "", ticket = "" } = {}): void {
  const token = randomBytes(18).toString("base64url");
  mailLink(email, kind, `${state.origin}${PAGES[kind]}#token=${token}`);
  links.set(token, { kind, userId: user.id, email, ticket });
}

export function openLink(kind: Kind, token: unknown): MailedLink {
  const link = links.get(String(token));
  if (link?.kind !== kind) throw new Refusal(400, "LINK_EXPIRED", "This link has expired or was used before.");
  links.delete(String(token));
  return link;
}
