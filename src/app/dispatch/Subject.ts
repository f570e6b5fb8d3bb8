import type { EventTable } from "@/gateway/events";

/** What one subject adds to the session. */
export interface Subject {
  /** Its stores that hold an account's data. They are emptied when the account changes. */
  accountStores: readonly { reset(): void }[];
  events: EventTable;
}
