import type { Account } from "../state.ts";

/** Removes the actions that a verified address or phone number fulfils. The caller has to broadcast the user. */
export function meetRequiredActions({ user }: Account, verified: "EMAIL" | "PHONE"): void {
  const remaining = user.required_actions?.filter((action) => !action.includes(verified));
  user.required_actions = remaining?.length ? remaining : null;
}
