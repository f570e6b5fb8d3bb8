import type { Account } from "../state.ts";

/** Withdraws the demands that a verified address or number meets. The caller broadcasts the user. */
export function meetRequiredActions({ user }: Account, verified: "EMAIL" | "PHONE"): void {
  const remaining = user.required_actions?.filter((action) => !action.includes(verified));
  user.required_actions = remaining?.length ? remaining : null;
}
