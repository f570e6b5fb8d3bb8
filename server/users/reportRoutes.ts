import { Hono } from "hono";
import * as v from "valibot";
import { randomCode, sendMailCode } from "../auth/codes.ts";
import { badField } from "../http/refusal.ts";
import { bodyOf, currentAccount, noContent, parseField, textIn } from "../http/request.ts";
import * as field from "../http/schemas.ts";
import { newId } from "../ids.ts";

/** Abuse reports. They are validated and dropped. */
export const reports = new Hono();

reports.post("/reports/:kind{guild|message|user}", async (c) => {
  currentAccount(c);
  const body = await bodyOf(c);
  const target = `${c.req.param("kind")}_id`;
  parseField(body, target, field.id);
  if (!textIn(body, "category", [1, 100])) throw badField("category", "Choose a reason.");
  textIn(body, "additional_info", [0, 1000]);
  return noContent(c);
});

// ---- reports without an account, which need a verified e-mail address

const codes = new Map<string, string>();
const tickets = new Set<string>();

reports.post("/reports/dsa/email/send", async (c) => {
  const email = textIn(await bodyOf(c), "email", [3, 254]) ?? "";
  if (!/^\S+@\S+\.\S+$/.test(email)) throw badField("email", "This isn't an e-mail address.");
  codes.set(email, sendMailCode(email, "report"));
  return noContent(c);
});

reports.post("/reports/dsa/email/verify", async (c) => {
  const { email, code } = await bodyOf(c);
  if (!code || codes.get(String(email)) !== code) throw badField("code", "This code is wrong or too old.");
  const ticket = randomCode(24);
  tickets.add(ticket);
  return c.json({ ticket });
});

const NEEDED = { message: ["message_link"], user: [], guild: ["guild_id"] } as const;

reports.post("/reports/dsa", async (c) => {
  const body = await bodyOf(c);
  const kind = parseField(body, "report_type", v.picklist(["message", "user", "guild"], "Choose what you report."));
  const fields = ["category", "reporter_full_legal_name", "reporter_country_of_residence", ...NEEDED[kind]];
  for (const key of fields) parseField(body, key, field.text(1, 2048));
  if (kind === "user" && !textIn(body, "user_id", [0, 32]) && !textIn(body, "user_tag", [0, 64]))
    throw badField("user_id", "Say whom you report.");
  if (!tickets.delete(String(body.ticket))) throw badField("email", "Please confirm your address again.");
  return c.json({ report_id: newId() });
});
