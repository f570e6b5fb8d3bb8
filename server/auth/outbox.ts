import { type Mail, state } from "../state.ts";

/** Mails and SMS are never sent, only stored and printed to the console. */
export function sendMail(mail: Mail): void {
  state.outbox.push(mail);
  if (!process.env.VITEST) console.log(`${mail.kind} to ${mail.to}: ${mail.link ?? mail.code ?? ""}`);
}
