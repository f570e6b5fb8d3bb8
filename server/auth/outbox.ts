import { state } from "../state.ts";

/** A mail or SMS. Nothing leaves the machine: it is kept, and printed for whoever sits before it. */
export interface Letter {
  to: string;
  kind: string;
  code?: string;
  link?: string;
}

export function post(letter: Letter): void {
  state.outbox.push(letter);
  if (!process.env.VITEST) console.log(`${letter.kind} to ${letter.to}: ${letter.link ?? letter.code ?? ""}`);
}
