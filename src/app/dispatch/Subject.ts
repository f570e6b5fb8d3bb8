import type { Id } from "@/core/wire/common";
import type { EventTable } from "@/gateway/events";

/** What one subject adds to the session. */
export interface Subject {
  /** Its stores that hold an account's data. They are emptied when the account changes. */
  accountStores: readonly { reset(): void }[];
  /** Its stores that keep an account's data on the device across switches. They erase it when the account signs out. */
  deviceStores?: readonly { forgetAccount(userId: Id): void }[];
  events: EventTable;
}
