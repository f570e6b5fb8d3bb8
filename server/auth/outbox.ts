import { state } from "../state.ts";

/** A mail or SMS. It is never sent, only stored and printed to the console. */
export interface Mail {
  to: string;
  kind: string;
  code?: string;
  link?: string;
}

export function sendMail(mail: Mail): void {
  state.outbox.push(mail);
  if (!process.env.VITEST) console.log(`${mail.kind} to ${mail.to}: ${mail.link ?? mail.code ?? ""}`);
}
