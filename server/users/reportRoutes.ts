import { Hono } from "hono";
import { mailCode, word } from "../auth/codes.ts";
import { badField } from "../http/refusal.ts";
import { bodyOf, currentAccount, nothing, textIn } from "../http/request.ts";
import { newId } from "../ids.ts";

/** Abuse reports. They are validated and dropped. */
export const reports = new Hono();

reports.post("/reports/:kind{guild|message|user}", async (c) => {
  currentAccount(c);
  const body = await bodyOf(c);
  const target = `${c.req.param("kind")}_id`;
  if (!body[target]) throw badField(target, "Say what you report.");
  if (!textIn(body, "category", [1, 100])) throw badField("category", "Choose a reason.");
  textIn(body, "additional_info", [0, 1000]);
  return nothing(c);
});

// ---- reports without an account, which need a verified e-mail address

const codes = new Map<string, string>();
const tickets = new Set<string>();

reports.post("/reports/dsa/email/send", async (c) => {
  const email = textIn(await bodyOf(c), "email", [3, 254]) ?? "";
  if (!/^\S+@\S+\.\S+$/.test(email)) throw badField("email", "This isn't an e-mail address.");
  codes.set(email, mailCode(email, "report"));
  return nothing(c);
});

reports.post("/reports/dsa/email/verify", async (c) => {
  const { email, code } = await bodyOf(c);
  if (!code || codes.get(String(email)) !== code) throw badField("code", "This code is wrong or too old.");
  const ticket = word(24);
  tickets.add(ticket);
  return c.json({ ticket });
});

const NEEDED = { message: ["message_link"], user: [], guild: ["guild_id"] } as const;

reports.post("/reports/dsa", async (c) => {
  const body = await bodyOf(c);
  const kind = body.report_type as keyof typeof NEEDED;
  if (!(kind in NEEDED)) throw badField("report_type", "Choose what you report.");
  const fields = ["category", "reporter_full_legal_name", "reporter_country_of_residence", ...NEEDED[kind]];
  for (const field of fields) if (!body[field]) throw badField(field, "This can't be empty.");
  if (kind === "user" && !body.user_id && !body.user_tag) throw badField("user_id", "Say whom you report.");
  if (!tickets.delete(String(body.ticket))) throw badField("email", "Please confirm your address again.");
  return c.json({ report_id: newId() });
});
